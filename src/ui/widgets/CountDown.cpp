#include "ui/widgets/CountDown.h"

#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "ui/widgets/UIContent.h"

COMPONENT_TYPE(CountDown, FIELD(TimeText))

void CountDown::Begin(TimeSpan countingTime) {
    const auto seconds = std::chrono::floor<std::chrono::seconds>(countingTime).count();
    _end = NetworkTimeHelper::Instance().GetNowTimeStampLong() + seconds;
    _isCounting = true;
}

void CountDown::OnFrame() {
    if (!_isCounting)
        return;
    const std::int64_t left = _end - NetworkTimeHelper::Instance().GetNowTimeStampLong();
    if (left < 0) {
        _isCounting = false; // whoever listens may begin anew
        TimeEvent.Raise();
        return;
    }
    TimeText->text = UIUtility::GetTimeText(static_cast<int>(left));
}
