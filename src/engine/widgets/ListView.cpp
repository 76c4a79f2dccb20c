#include "engine/widgets/ListView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

#include <cmath>
#include <limits>

namespace engine {

COMPONENT_TYPE(ListView, FIELD(spacing), FIELD(loops), FIELD(pages))

namespace {

// Places of cells that are not in the list.
constexpr int kSpare = std::numeric_limits<int>::min();
constexpr int kTaken = kSpare + 1;

constexpr float kFarRound = 100;
constexpr float kPageFlick = 300; // units a second; from here on a flick turns the page however short it is

int DivideDown(int a, int b) {
    return a / b - (a % b < 0 ? 1 : 0);
}

} // namespace

// --- cells

void ListView::Reload() {
    _starts = {0};
    const int count = Source() ? Source()->CellCount() : 0;
    _starts.reserve(count + 1);
    for (int i = 0; i < count; ++i)
        _starts.push_back(_starts.back() + Source()->CellSize(i) + spacing);
    SetUpContent(count > 0 ? _starts.back() - spacing : 0);

    for (Cell& cell : _cells)
        cell.place = kSpare;
    _firstPlace = 0;
    _endPlace = -1; // other than anything to come
    SetPosition(Position() + WayBack(Position()));
    OnScrolled();
}

void ListView::SetUpContent(float length) {
    Node& content = Content();
    Node::Place place = content.GetPlace();
    place.size = vertical ? Vec2{0, length} : Vec2{length, 0};
    place.pivot = vertical ? Vec2{0.5f, 1} : Vec2{0, 0.5f};
    place.anchorMin = vertical ? Vec2{0, 1} : Vec2{0, 0};
    place.anchorMax = vertical ? Vec2{1, 1} : Vec2{0, 1};
    content.SetPlace(place);
}

void ListView::OnScrolled() {
    const float distance = Distance();
    int first = 0, end = 0;
    if (Count() > 0) {
        first = PlaceAt(distance);
        end = PlaceAt(distance + Window()) + 1;
    }
    if (first == _firstPlace && end == _endPlace)
        return;
    for (Cell& cell : _cells) {
        if (cell.place < first || cell.place >= end)
            cell.place = kSpare;
    }
    for (int place = first; place < end; ++place) {
        if (place >= _firstPlace && place < _endPlace)
            continue;
        Node* node =
            Source() ? Source()->ShowCell(*this, place - DivideDown(place, Count()) * Count()) : nullptr;
        if (!node)
            continue;
        Put(*node, place);
        for (Cell& cell : _cells) {
            if (cell.node == node)
                cell.place = place;
        }
    }
    _firstPlace = first;
    _endPlace = end;
    for (const Cell& cell : _cells) {
        if (cell.place != kSpare || !cell.node)
            continue;
        cell.node->SetActive(false);
        if (!cell.model)
            cell.node->Destroy(); // its template has been loaded anew, so nobody will ask for it
    }
}

void ListView::Put(Node& cell, int place) const {
    const Rect rect = cell.LocalRect();
    const Vec2 position = cell.LocalPosition();
    const float start = StartOf(place);
    cell.SetLocalPosition(
        vertical ? Vec2{position.x, -start - rect.max.y} : Vec2{start - rect.min.x, position.y});
}

Node* ListView::TakeCell(const std::string& templatePath) {
    const auto loaded = World::Current().content.Load<Template>(templatePath);
    return loaded ? TakeCell(loaded->Root()) : nullptr;
}

Node* ListView::TakeCell(const Node& model) {
    std::erase_if(_cells, [](const Cell& cell) { return !cell.node; });
    for (Cell& cell : _cells) {
        if (cell.place != kSpare || cell.model != &model)
            continue;
        cell.place = kTaken;
        cell.node->SetActive(true);
        return cell.node;
    }
    Node* node = model.Clone(&Content());
    node->SetActive(true); // the model may be a hidden node of the view
    _cells.push_back({node, &model, kTaken});
    return node;
}

Node* ListView::FindCell(int index) const {
    for (const Cell& cell : _cells) {
        if (cell.place > kTaken && cell.place - DivideDown(cell.place, Count()) * Count() == index)
            return cell.node;
    }
    return nullptr;
}

// --- places

float ListView::Window() const {
    const Vec2 size = Content().Parent()->Size();
    return vertical ? size.y : size.x;
}

Vec2 ListView::PositionOf(float distance) const {
    return vertical ? Vec2{Position().x, distance} : Vec2{-distance, Position().y};
}

float ListView::StartOf(int place) const {
    const int round = DivideDown(place, Count());
    return static_cast<float>(round) * _starts.back() + _starts[place - round * Count()];
}

// The cell at a distance; without a loop the nearest there is.
int ListView::PlaceAt(float distance) const {
    const float round = loops ? std::floor(distance / _starts.back()) : 0;
    const auto next = std::upper_bound(_starts.begin(), _starts.end() - 1, distance - round * _starts.back());
    const int index = static_cast<int>(next - _starts.begin()) - 1;
    return static_cast<int>(round) * Count() + std::max(index, 0);
}

int ListView::NearestPlace(float distance) const {
    const int place = PlaceAt(distance);
    const bool isPastMiddle = distance > (StartOf(place) + StartOf(place + 1)) / 2;
    return isPastMiddle && (loops || place + 1 < Count()) ? place + 1 : place;
}

Vec2 ListView::WayBack(Vec2 position) const {
    return loops ? Vec2() : Base::WayBack(position);
}

// --- motion

void ListView::ShowIndex(int index, float seconds, float align, Curve curve) {
    if (Count() == 0)
        return;
    Stop();
    // Far out, where a list gets that goes round for days, a float has no fractions left.
    if (const float round = std::floor(Distance() / _starts.back()); loops && std::abs(round) > kFarRound)
        SetPosition(PositionOf(Distance() - round * _starts.back()));
    int place = std::clamp(index, 0, Count() - 1);
    const float size = StartOf(place + 1) - StartOf(place) - spacing;
    const float here = Distance(), shift = (size - Window()) * align;
    if (loops) { // the nearest way round
        const float rounds = std::round((here - StartOf(place) - shift) / _starts.back());
        place += static_cast<int>(rounds) * Count();
    }
    const Vec2 end = PositionOf(StartOf(place) + shift);
    const float there = DistanceOf(end + WayBack(end));
    if (seconds <= 0 || !GetNode().IsActive())
        return SetPosition(PositionOf(there));
    _move = Start(Tween(seconds, std::move(curve), [this, here, there](float share) {
        SetPosition(PositionOf(here + (there - here) * share));
    }));
}

void ListView::Stop() {
    _move.Stop();
    Base::Stop();
}

void ListView::Hold() {
    Base::Hold();
    _holdStart = Distance();
}

void ListView::LetGo() {
    Base::LetGo();
    if (!pages || Count() == 0)
        return;
    // As far as the flick would run, but never past a page that was not yet seen.
    const float speed = DistanceOf(Velocity()), here = Distance();
    const float end = std::clamp(here + speed / 2, _holdStart - Window(), _holdStart + Window());
    int place = NearestPlace(end);
    if (speed > kPageFlick && StartOf(place) <= here)
        place = PlaceAt(here) + 1;
    if (speed < -kPageFlick && StartOf(place) >= here)
        place = PlaceAt(here);
    GlideTo(PositionOf(StartOf(place)));
}

bool ListView::OnWheel(Vec2 notches) {
    _move.Stop();
    if (!pages || Count() == 0)
        return Base::OnWheel(notches);
    const Vec2 before = Goal();
    const int turn = notches.x > notches.y ? 1 : -1;
    GlideTo(PositionOf(StartOf(NearestPlace(DistanceOf(before)) + turn)));
    return Goal() != before;
}

} // namespace engine
