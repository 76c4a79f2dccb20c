/*
 * Shows a badge and the time left while there is an Exp2X buff. Refresh fetches the buff at the
 * start and after each buff change; OnFrame counts down from what was fetched.
 */
#include "lobby/BuffContent.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(BuffContent, FIELD(_badge), FIELD(timeText))

void BuffContent::OnStart() {
    BuffManager::Instance().Event_BuffChanged.Add(this, [this](BuffId) { Refresh(); });
    Refresh();
}

void BuffContent::OnFrame() {
    if (!_expBuff)
        return;
    const std::int64_t left = _expBuff->endTime - NetworkTimeHelper::Instance().GetNowTimeStampLong();
    // Held at 0, since the buff stays here past its end until a change is reported.
    timeText->text = TimeUtility::FormatCountDownDHMS(std::max<std::int64_t>(left, 0));
}

void BuffContent::Refresh() {
    _expBuff = BuffManager::Instance().GetBuff(BuffId::Exp2X);
    _badge->SetActive(_expBuff.has_value());
}
