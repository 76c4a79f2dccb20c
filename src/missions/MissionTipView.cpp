/*
 * Keeps a badge in step with the mission rules. OnCreate subscribes to every source of change, and
 * each of them ends in the same Refresh, which reads the current state afresh instead of using
 * what the event carries.
 */
#include "missions/MissionTipView.h"

#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "events/ProgressEvents.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionManager.h"

COMPONENT_TYPE(MissionTipView, FIELD(TipOjbect), FIELD(CountText), FIELD(TagObject), FIELD(TagText))

void MissionTipView::OnCreate() {
    TovrelEventManager& events = TovrelEventManager::instance();
    // The template gives one handler per event type, so a new trigger needs only another line
    // here.
    events.AddListener(this, &MissionTipView::OnChange<MissionFinishEvent>);
    events.AddListener(this, &MissionTipView::OnChange<MissionCollectEvent>);
    events.AddListener(this, &MissionTipView::OnChange<ActivityStateChangeEvent>);
    MissionManager& missions = MissionManager::Instance();
    missions.Event_MissionsFresh.Add(this, &MissionTipView::Refresh);
    // The type is ignored: a change in any group refreshes, though only the Pass count is shown.
    missions.Event_AvailableRewardCountChanged.Add(this, [this](MissionFreshType) { Refresh(); });
    TagText->text = LocalizationConfig::Instance().GetValue("mission_event_tagname");
}

void MissionTipView::Refresh() {
    const MissionManager& missions = MissionManager::Instance();
    const int count = missions.GetAvailableRewardCount(MissionFreshType::Pass);
    TipOjbect->SetActive(count > 0);
    // 9 shows as "9", while 10 and above show as "9+". For 0 the text is still written, but its
    // badge is hidden by the line above.
    CountText->text = count < 10 ? std::to_string(count) : "9+";
    TagObject->SetActive(missions.IsMissionGroupOpen(MissionFreshType::Active));
}
