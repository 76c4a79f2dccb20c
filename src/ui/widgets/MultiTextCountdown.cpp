/*
 * Counts down to a moment in server time. StartTimer stores the end and refreshes at once; OnFrame
 * works out the seconds left, passes them to the virtual Show and switches TimerUi on or off.
 */
#include "ui/widgets/MultiTextCountdown.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "ui/widgets/UIContent.h"

COMPONENT_TYPE(
    MultiTextCountdown,
    FIELD(ShowHoursBeforeActivityEnd),
    OPTIONAL(Day),
    OPTIONAL(Hour),
    OPTIONAL(Minute),
    OPTIONAL(Second),
    OPTIONAL(TimerUi))
COMPONENT_TYPE(MultiTextCountDownNew, FIELD(Word))

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

} // namespace

void MultiTextCountdown::StartTimer(std::int64_t seconds) {
    // Keeping the end rather than the rest means that frames without an update cost no accuracy.
    _end = NetworkTimeHelper::Instance().GetNowTimeStampLong() + seconds;
    OnFrame();
}

void MultiTextCountdown::OnFrame() {
    const std::int64_t left = _end - NetworkTimeHelper::Instance().GetNowTimeStampLong();
    // With 48 hours, 172800 seconds left are still hidden and 172799 are shown. At 0 it is hidden
    // again.
    const bool isShown = left > 0 && static_cast<float>(left) < ShowHoursBeforeActivityEnd * kHour;
    if (isShown)
        Show(static_cast<int>(left));
    if (TimerUi)
        TimerUi->SetActive(isShown);
}

void MultiTextCountdown::Show(int seconds) {
    // 90061 seconds give 01, 25, 01 and 01: the hours include those of the day.
    const std::pair<engine::Ref<engine::Text>, int> parts[] = {
        {Day, seconds / kDay},
        {Hour, seconds / kHour},
        {Minute, seconds / kMinute % 60},
        {Second, seconds % 60}};
    for (const auto& [text, number] : parts) {
        if (text)
            text->text = (number < 10 ? "0" : "") + std::to_string(number);
    }
}

void MultiTextCountDownNew::Show(int seconds) {
    // Only what is left after the whole days goes into the time text.
    Word->text = std::to_string(seconds / kDay) + "d " + UIUtility::GetTimeText(seconds % kDay);
}
