/*
 * Answers a click with a bubble that explains why missions are not available here, and hides it
 * after five seconds. The text is worked out anew for each click.
 */
#include "missions/in_machine/FakeMissionWidget.h"

#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "progress/rules/UnLockSystemController.h"

COMPONENT_TYPE(FakeMissionWidget, FIELD(bubble), FIELD(TipsText), OPERATION(ItemOnClick))

using namespace engine;

namespace {

// They open in the lobby, with a guide.
std::string WhyLocked() {
    const SystemUnlockHandleData* row = UnLockSystemConfig::Instance().GetData(SystemType::UnlockQuest);
    // The missing row has to be ruled out first, because the next case reads UnlockParams from it.
    // With "12" there, that text becomes "REACH LV.12" and "TO UNLOCK".
    if (!row || !ActivityManager::Instance().GetDueActivity(ActivityType::NewMission))
        return "COMING SOON !";
    if (!UnLockSystemController::Instance().ShouldUnlockSystem(SystemType::UnlockQuest))
        return "REACH LV." + row->UnlockParams + "\nTO UNLOCK";
    return "MISSIONS WAIT\nIN THE LOBBY";
}

} // namespace

void FakeMissionWidget::ItemOnClick() {
    TipsText->text = WhyLocked();
    // Ends the timer of an earlier click. Without it, a second click after four seconds would see
    // its bubble vanish one second later.
    StopSteps();
    Start(ShowBubble());
}

Step FakeMissionWidget::ShowBubble() {
    bubble->SetActive(true);
    co_await Seconds(5);
    bubble->SetActive(false);
}
