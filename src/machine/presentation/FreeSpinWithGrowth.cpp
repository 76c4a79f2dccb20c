#include "machine/presentation/FreeSpinWithGrowth.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/FrameTimer.h"
#include "utility/StringUtility.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    FreeSpinWithGrowth,
    FIELD(FreeSpinIndexObjects),
    FIELD(WinAmountText),
    FIELD(CountUpdateDelayTime),
    FIELD(PostDelay),
    FIELD(PostInterval))

Step FreeSpinWithGrowth::SetCurrentAndTotalCount(int current, int total) {
    FrameTimer::Start(*this, CountUpdateDelayTime, [this, current] { ShowIndex(current); });
    co_await FreeSpinController::SetCurrentAndTotalCount(current, total);
}

void FreeSpinWithGrowth::ShowIndex(int index) {
    const int last = static_cast<int>(FreeSpinIndexObjects.size()) - 1;
    for (int i = 0; const auto& marker : FreeSpinIndexObjects)
        marker->SetActive(i++ == std::min(index, last));
}

Step FreeSpinWithGrowth::PlayEndFreespinEffect(std::uint64_t winAmount) {
    Start(CountWin(winAmount));
    co_await FreeSpinController::PlayEndFreespinEffect(winAmount);
}

Step FreeSpinWithGrowth::CountWin(std::uint64_t amount) {
    WinAmountText->text = "0";
    co_await Seconds(PostDelay);
    co_await Count(0, amount, PostInterval, [this](std::uint64_t value) {
        WinAmountText->text = StringUtility::ConvertDigitalULongToString(value);
    });
}
