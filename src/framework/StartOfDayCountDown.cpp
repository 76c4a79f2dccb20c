#include "framework/StartOfDayCountDown.h"

#include "framework/NetworkTimeHelper.h"

COMPONENT_TYPE(StartOfDayCountDown)

void StartOfDayCountDown::OnStart() {
    _today = DayOf(NetworkTimeHelper::Instance().GetNowTime());
}

// Days are compared, not a time of midnight that was worked out before: a clock that is put right and a
// change to summer time need no care then.
void StartOfDayCountDown::OnFrame() {
    const auto yesterday = std::exchange(_today, DayOf(NetworkTimeHelper::Instance().GetNowTime()));
    if (_today > yesterday && _today > _lastTold) {
        _lastTold = _today;
        onStartOfDay.Raise();
    }
}
