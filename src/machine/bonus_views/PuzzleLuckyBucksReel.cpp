#include "machine/bonus_views/PuzzleLuckyBucksReel.h"

#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(PuzzleLuckyBucksReel, FIELD(_cells), FIELD(_bills))

namespace {

constexpr float kSymbolWidth = 240;
constexpr float kEdge = 1.5f * kSymbolWidth; // from the middle: there rows come and go unseen
constexpr float kSharpBelow = 4000;          // units a second
constexpr float kRecoil = 24, kRecoilSeconds = 0.3f;

} // namespace

void PuzzleLuckyBucksReel::Init(const LuckyBucksConfig& config) {
    _config = &config;
    _bill.reset();
    _stop.reset();
    MoveTo(0);
}

Step PuzzleLuckyBucksReel::Spin(LuckyBucksRollConfig roll) {
    _bill.reset();
    _stop.reset();
    float speed = 0;
    while (!_stop) {
        co_await NextFrame();
        const auto time = static_cast<float>(World::Current().clock.Delta());
        const float wanted = _bill ? roll.StopSpeed : roll.Speed, change = roll.Acceleration * time;
        speed = std::clamp(wanted, speed - change, speed + change);
        const int rowBefore = FirstRow();
        MoveTo(_place + speed * time, speed > kSharpBelow);
        if (_bill && speed <= roll.StopSpeed)
            FindStop(rowBefore);
    }
    const float halt = static_cast<float>(-*_stop) * kSymbolWidth;
    const float from = std::min(_place, halt);
    co_await Tween((halt - from) / speed, Ease::Linear, [this, from, halt](float share) {
        MoveTo(from + (halt - from) * share);
    });
    Start(Tween(kRecoilSeconds, Ease::OutQuad, [this, halt](float share) {
        MoveTo(halt + kRecoil * std::sin(share * std::numbers::pi_v<float>));
    }));
}

// The first that comes in and suits. Bills are changed into the right one before anybody sees them. In a long
// frame several rows come in.
void PuzzleLuckyBucksReel::FindStop(int rowBefore) {
    for (int row = rowBefore - 1; row >= FirstRow() && !_stop; --row) {
        if ((BillAt(row) > 0) == (*_bill > 0))
            _stop = row;
    }
}

int PuzzleLuckyBucksReel::FirstRow() const {
    return -static_cast<int>((_place + kEdge) / kSymbolWidth);
}

int PuzzleLuckyBucksReel::BillAt(int row) const {
    if (row == _stop)
        return *_bill;
    const std::vector<int>& strip = _config->BuckSymbols;
    const int count = static_cast<int>(strip.size());
    return strip[((row + _config->InitSymbolIndex) % count + count) % count];
}

void PuzzleLuckyBucksReel::MoveTo(float place, bool isBlurred) {
    _place = place;
    const int first = FirstRow(), count = static_cast<int>(_cells.size());
    for (int row = first; row < first + count; ++row) {
        Image& cell = *_cells[(row % count + count) % count];
        const int bill = BillAt(row);
        cell.GetNode().SetActive(bill > 0);
        cell.GetNode().SetLocalPosition({_place + static_cast<float>(row) * kSymbolWidth, 0});
        cell.sprite = isBlurred ? _bills : _bills + "_" + std::to_string(bill);
    }
}
