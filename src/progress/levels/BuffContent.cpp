/*
 * Shows on a badge either the time left of a won experience buff or the multiplier of the club,
 * whichever is stronger. Events about buffs and the club lead to Refresh, which fetches the buff
 * anew and switches the badge, while OnFrame writes the text from that stored copy.
 */
#include "progress/levels/BuffContent.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "social/rules/ClubManager.h"
#include "ui/effects/CollectFlyMovement.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(BuffContent, FIELD(_badge), FIELD(_factor), FIELD(timeText))

namespace {

constexpr float kBuffFactor = 2;

} // namespace

void BuffContent::OnStart() {
    BuffManager::Instance().Event_BuffChanged.Add(this, &BuffContent::OnBuffChanged);
    TovrelEventManager::instance().AddListener(this, &BuffContent::OnClubStageChange);
    ClubManager::Instance().OnRefershClub.Add(this, &BuffContent::Refresh);
    Refresh();
}

void BuffContent::OnFrame() {
    const float club = ClubManager::Instance().GetLevelUpRatio();
    // A club ratio of 1.5 is shown without a buff, but gives way to a running one of 2; on a tie
    // the buff is shown. If isClub is false, the check below makes sure that there is a buff to
    // read endTime from.
    const bool isClub = club > (_expBuff ? kBuffFactor : 1);
    if (!isClub && !_expBuff)
        return; // the server is being asked for the time
    _factor->SetActive(!isClub);
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    timeText->text = isClub
        ? "Club " + NumberText::Write(club) + "X"
        : TimeUtility::FormatCountDownDHMS(_expBuff->endTime - time.GetNowTimeStampLong());
}

// What was just won flies here; what only goes on, as after a restart, doesn't.
void BuffContent::OnBuffChanged(BuffId) {
    const std::optional<Buff> before = _expBuff;
    Refresh();
    if (!_expBuff)
        return;
    // A buff that already ran counts as won again only if its end moved back in time to come; a
    // new one only if it starts at this very time stamp.
    const bool isWon = before ? _expBuff->endTime > before->endTime
                              : _expBuff->startTime == NetworkTimeHelper::Instance().GetNowTimeStampLong();
    if (isWon)
        CollectFlyMovement::TryStartMove("Images/Icons/experience", {}, *_badge, 1);
}

void BuffContent::Refresh() {
    _expBuff = BuffManager::Instance().GetBuff(BuffId::Exp2X);
    _badge->SetActive(_expBuff || ClubManager::Instance().GetLevelUpRatio() > 1);
}
