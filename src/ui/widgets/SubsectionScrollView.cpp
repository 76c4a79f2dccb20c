#include "ui/widgets/SubsectionScrollView.h"

#include "engine/core/World.h"
#include "engine/widgets/Layout.h"
#include "framework/ExtensionUtility.h"
#include "framework/UIUtility.h"
#include "ui/widgets/AdjustScaleByParent.h"
#include "ui/widgets/SubsectionScrollCell.h"

#include <cmath>
#include <utility>

using namespace engine;
using State = SubsectionScrollViewState;

COMPONENT_TYPE(SubsectionScrollView, FIELD(StopOffset), FIELD(TrigForceScrollOffset), FIELD(ForceScrollSpeed))

namespace {

constexpr int kTolerance = 10; // a border this near to its place at an edge is not in the way

} // namespace

// --- content

void SubsectionScrollView::AddCell(SubsectionScrollCell& cell) {
    cell.GetNode().SetParent(&Content());
    UIUtility::ResetUIObject(&cell.GetNode());
    _allCells.push_back({&cell, false});
    _totalSize += cell.GetCellSize();
}

void SubsectionScrollView::InitWithStartPosition(int position, bool withScale) {
    Node& content = Content();
    if (AdjustScaleByParentWithLimit* scale = content.Get<AdjustScaleByParentWithLimit>())
        scale->Adjust();
    const int width = std::max(_totalSize, GetViewPortScrollSize(true)); // few cells go where the layout says
    content.SetSize({static_cast<float>(width), content.GetPlace().size.y});
    LayOut(content);
    Stop();
    SetPosition({static_cast<float>(-AdjustPostion(position, withScale)), Position().y});
    UpdateCells(true);
    if (OnViewScroll)
        OnViewScroll();
}

SubsectionScrollCell* SubsectionScrollView::GetCellByIndex(int index) const {
    return index >= 0 && index < static_cast<int>(_allCells.size()) ? _allCells[index].view.Get() : nullptr;
}

void SubsectionScrollView::UpdateCells(bool tellsAll) {
    const Vec2 range = GetContentPositionInViewPort();
    for (std::size_t i = 0; i < _allCells.size(); ++i) { // what a cell does may add more
        const Ref<SubsectionScrollCell> cell = _allCells[i].view;
        if (!cell)
            continue;
        const bool isVisible = ExtensionUtility::IsVectorCross(cell->GetSizeInViewPort(), range);
        const bool wasVisible = std::exchange(_allCells[i].isVisible, isVisible);
        if (tellsAll || isVisible != wasVisible)
            isVisible ? cell->OnShow() : cell->OnHide();
        if (cell && isVisible)
            cell->OnScroll(range);
    }
}

// --- places

float SubsectionScrollView::GetScale() const {
    const float scale = Content().GetPlace().scale.x;
    return scale > 0 ? scale : 1; // it has none before its parent has a size
}

int SubsectionScrollView::GetContentPostion() const {
    return static_cast<int>(-Position().x);
}

Vec2 SubsectionScrollView::GetContentPositionInViewPort() const {
    const float left = -Position().x;
    return Vec2{left, left + Content().Parent()->Size().x} * (1 / GetScale());
}

int SubsectionScrollView::GetViewPortScrollSize(bool withScale) const {
    return static_cast<int>(Content().Parent()->Size().x / (withScale ? GetScale() : 1));
}

int SubsectionScrollView::GetContentScrollSize() const {
    return static_cast<int>(Content().Size().x);
}

int SubsectionScrollView::AdjustPostion(int position, bool withScale) const {
    const int window = GetViewPortScrollSize(withScale);
    for (const int stop : _stopPositions) {
        const int atRightEdge = stop + StopOffset - window, atLeftEdge = stop - StopOffset;
        if (position > atRightEdge + kTolerance && position < atLeftEdge - kTolerance)
            position = atRightEdge;
    }
    position = std::clamp(position, 0, std::max(GetContentScrollSize() - window, 0));
    return static_cast<int>(static_cast<float>(position) * (withScale ? GetScale() : 1));
}

int SubsectionScrollView::GetPositionByCenter(int position, bool withScale) const {
    int left = position - GetViewPortScrollSize(true) / 2;
    for (const int stop : _stopPositions) {
        if (left < stop && stop < position)
            left = stop + StopOffset;
    }
    return static_cast<int>(static_cast<float>(left) * (withScale ? GetScale() : 1));
}

// --- sections

SubsectionScrollView::StopPosition SubsectionScrollView::FindVisibleStop() const {
    const Vec2 range = GetContentPositionInViewPort();
    for (const int stop : _stopPositions) {
        const auto position = static_cast<float>(stop);
        if (range.x > position || position > range.y)
            continue;
        const bool isRight = position >= (range.x + range.y) / 2;
        return {isRight ? StartWithStopPositionState::Right : StartWithStopPositionState::Left, stop};
    }
    return {};
}

// A border that was in view when the drag began comes across to the other edge; one that has appeared since
// goes back to its own.
void SubsectionScrollView::TryForceScroll() {
    const bool wasThere = _startStop.half != StartWithStopPositionState::None;
    const auto [half, stop] = wasThere ? _startStop : FindVisibleStop();
    if (half == StartWithStopPositionState::None)
        return;
    const Vec2 range = GetContentPositionInViewPort();
    const bool isRight = half == StartWithStopPositionState::Right;
    const float inside = isRight ? range.y - static_cast<float>(stop) : static_cast<float>(stop) - range.x;
    if (inside <= static_cast<float>(TrigForceScrollOffset))
        return;
    const bool goesToLeftEdge = isRight == wasThere;
    ForceToScroll(goesToLeftEdge ? stop - StopOffset : stop + StopOffset - GetViewPortScrollSize(true), true);
}

bool SubsectionScrollView::ForceToScroll(int targetPosition, bool withScale) {
    if (_state == State::ForceScrolling)
        return false;
    Stop();
    LetGo(); // of a finger that is still on it
    _startStop = {};
    _targetStopPosition =
        -static_cast<int>(static_cast<float>(targetPosition) * (withScale ? GetScale() : 1));
    ChangeState(State::ForceScrolling);
    return true;
}

void SubsectionScrollView::OnFrame() {
    if (_state != State::ForceScrolling)
        return;
    const float step = static_cast<float>(World::Current().clock.UnscaledDelta() * ForceScrollSpeed);
    const Vec2 position = Position();
    const auto target = static_cast<float>(_targetStopPosition);
    const bool isThere = std::abs(target - position.x) <= step;
    SetPosition({isThere ? target : position.x + std::copysign(step, target - position.x), position.y});
    if (isThere)
        ChangeState(_isDragging ? State::WaitForEnd : State::Free);
}

void SubsectionScrollView::OnScrolled() {
    UpdateCells();
    if (OnViewScroll)
        OnViewScroll();
    if (_state == State::Free)
        TryForceScroll();
}

Vec2 SubsectionScrollView::WayBack(Vec2 position) const {
    return _state == State::ForceScrolling ? Vec2() : Base::WayBack(position);
}

void SubsectionScrollView::ChangeState(State state) {
    if (state == _state)
        return;
    if (OnStateChange)
        OnStateChange(state);
    _state = state;
}

// --- touches

void SubsectionScrollView::Hold() {
    if (_state == State::Free)
        Base::Hold();
}

void SubsectionScrollView::OnBeginDrag(Vec2 point) {
    _isDragging = true;
    if (_state != State::Free)
        return;
    _startStop = FindVisibleStop();
    Base::OnBeginDrag(point);
}

void SubsectionScrollView::OnDrag(Vec2 point) {
    if (_state == State::Free)
        Base::OnDrag(point);
}

void SubsectionScrollView::OnEndDrag(Vec2 point) {
    Base::OnEndDrag(point);
    _isDragging = false;
    if (_state == State::WaitForEnd)
        ChangeState(State::Free);
}

bool SubsectionScrollView::OnWheel(Vec2 notches) {
    if (_state != State::Free)
        return true;
    _startStop = FindVisibleStop();
    return Base::OnWheel(notches);
}

void SubsectionScrollView::OnDisable() {
    Base::OnDisable();
    OnEndDrag({}); // nobody reports it any more
}

void SubsectionScrollView::Check(std::vector<std::string>& problems) {
    const std::size_t before = problems.size();
    Base::Check(problems);
    if (problems.size() > before)
        return;
    const Node::Place& place = Content().GetPlace();
    if (place.pivot.x != 0 || place.anchorMin.x != 0 || place.anchorMax.x != 0)
        problems.emplace_back("the content does not hang from the left: its pivot and anchor must be 0");
    if (!Content().Get<Layout>())
        problems.emplace_back("the content has no layout that arranges the cells");
}
