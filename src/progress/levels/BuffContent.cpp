#include "progress/levels/BuffContent.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "ui/effects/CollectFlyMovement.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(BuffContent, FIELD(_badge), FIELD(timeText))

void BuffContent::OnStart() {
    BuffManager::Instance().Event_BuffChanged.Add(this, &BuffContent::OnBuffChanged);
    Refresh();
}

void BuffContent::OnFrame() {
    if (!_expBuff)
        return;
    const std::int64_t left = _expBuff->endTime - NetworkTimeHelper::Instance().GetNowTimeStampLong();
    timeText->text = TimeUtility::FormatCountDownDHMS(left);
}

// What was just won flies here; what only goes on, as after a restart, doesn't.
void BuffContent::OnBuffChanged(BuffId) {
    const std::optional<Buff> before = _expBuff;
    Refresh();
    if (!_expBuff)
        return;
    const bool isWon = before ? _expBuff->endTime > before->endTime
                              : _expBuff->startTime == NetworkTimeHelper::Instance().GetNowTimeStampLong();
    if (isWon)
        CollectFlyMovement::TryStartMove("Images/Icons/experience", {}, *_badge, 1);
}

void BuffContent::Refresh() {
    _expBuff = BuffManager::Instance().GetBuff(BuffId::Exp2X);
    _badge->SetActive(_expBuff.has_value());
}
