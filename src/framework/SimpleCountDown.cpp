/*
 * Compares the server's time with the end in each frame, writes the rest into the text and calls
 * back on the change from counting to finished.
 */
#include "framework/SimpleCountDown.h"

#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(SimpleCountDown, OPTIONAL(countDown))

void SimpleCountDown::Init(std::uint64_t endTime, std::string textWhenOverDue, Callback<> onFinishCallback) {
    _endTime = endTime;
    _textWhenOverDue = std::move(textWhenOverDue);
    _onFinishCallback = std::move(onFinishCallback);
}

void SimpleCountDown::OnFrame() {
    // Leaves _isCounting as it is, so an end that passes while the text is hidden is called back
    // once it shows again.
    if (!countDown || !countDown->GetNode().IsActive())
        return;
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const bool wasCounting = std::exchange(_isCounting, now < _endTime);
    if (_isCounting) {
        countDown->text = TimeUtility::FormatCountDownDHMS(_endTime - now);
        return;
    }
    countDown->text = _textWhenOverDue.empty() ? TimeUtility::FormatCountDownDHMS(0) : _textWhenOverDue;
    if (wasCounting && _onFinishCallback) {
        const Callback<> finish = _onFinishCallback; // it may set the count-down anew
        finish();
    }
}
