#include "demo/DemoReel.h"

#include "config/Sheet.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    DemoReel,
    FIELD(_sheet),
    FIELD(_column),
    FIELD(_pictures),
    FIELD(_cells),
    FIELD(_lights),
    FIELD(_stopSound),
    FIELD(_rowHeight))

namespace {

constexpr float kSpeed = 24; // rows a second
constexpr float kAcceleration = 80;
// Seconds for which the reel is blurred but still, like a spring being pulled.
constexpr float kHeldBack = 0.1f;
constexpr float kApproach = 3; // rows before the stop at which the strip jumps there, too fast to be seen

constexpr Color kDark{120, 125, 165, 255};

} // namespace

void DemoReel::OnCreate() {
    const auto sheet = World::Current().content.Load<Sheet>(_sheet);
    const bool isWritten = sheet && sheet->Has(_column);
    if (sheet && !isWritten)
        LogWarning(_sheet, " has no column ", _column);
    for (std::size_t row = isWritten ? sheet->RowCount() : 0; row > 0; --row)
        _strip.push_back(sheet->Get<std::string>(row - 1, _column));
    if (_strip.empty())
        _strip.emplace_back(); // a blank reel turns as well
    SetOffset(0);
}

Step DemoReel::Roll(int stop, float seconds) {
    _isBlurred = true;
    SetOffset(_offset);
    co_await Seconds(kHeldBack);

    const Clock& clock = World::Current().clock;
    const double end = clock.Time() + seconds;
    for (float speed = 0; clock.Time() < end; co_await NextFrame()) {
        const auto passed = static_cast<float>(clock.Delta());
        speed = std::min(speed + kAcceleration * passed, kSpeed);
        SetOffset(_offset + speed * passed);
    }

    const auto slide = [this, stop](float from, float to, float duration, Ease ease) {
        return Tween(duration, ease, [this, stop, from, to](float share) {
            SetOffset(static_cast<float>(stop) + from + (to - from) * share);
        });
    };
    co_await slide(-kApproach, 0, kApproach / kSpeed, Ease::Linear);
    _isBlurred = false;
    _stopSound->Play();
    co_await slide(0, 0.2f, 0.07f, Ease::OutQuad); // past the stop, back too far, and there
    co_await slide(0.2f, -0.07f, 0.12f, Ease::InOutSine);
    co_await slide(-0.07f, 0, 0.08f, Ease::InOutSine);
}

const std::string& DemoReel::Symbol(int row) const {
    return _strip[(std::lround(_offset) + row + StopCount()) % StopCount()];
}

void DemoReel::Dim() {
    for (const auto& cell : _cells)
        cell->color = kDark;
}

void DemoReel::Light(int row) {
    if (_lights.empty())
        return; // its template is missing
    const Ref<Node>& light = _lights[row + _lights.size() / 2];
    if (light->IsActive())
        return; // two lines can meet here
    light->SetActive(true);
    Image& cell = *_cells[row + _cells.size() / 2];
    cell.color = {};
    Start(Jump(&cell.GetNode()));
}

void DemoReel::EndLights() {
    for (const auto& light : _lights)
        light->SetActive(false);
    for (const auto& cell : _cells)
        cell->color = {};
}

Step DemoReel::Jump(Ref<Node> cell) {
    co_await ScaleTo(cell, {1.2f, 1.2f, 1}, 0.12f);
    co_await ScaleTo(cell, {1, 1, 1}, 0.3f, Ease::OutBack);
}

void DemoReel::SetOffset(float value) {
    const auto length = static_cast<float>(StopCount());
    _offset = std::fmod(value + length, length);
    const int middle = static_cast<int>(std::lround(_offset));
    for (std::size_t i = 0; i < _cells.size(); ++i) {
        const int row = static_cast<int>(i) - static_cast<int>(_cells.size()) / 2;
        Image& cell = *_cells[i];
        cell.sprite = _pictures + Symbol(row) + (_isBlurred ? "_Blur" : "");
        const float height = static_cast<float>(middle + row) - _offset;
        cell.GetNode().SetPosition({0, height * _rowHeight, 0});
        // The blurred picture also shows where the symbol was and will be; see tools/art/symbols.py.
        const float width = cell.GetNode().Size().x;
        cell.GetNode().SetSize({width, _isBlurred ? width * 1.5f : width});
    }
}
