#include "missions/in_machine/FakeMissionWidget.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemConfig.h"

COMPONENT_TYPE(FakeMissionWidget, FIELD(bubble), FIELD(TipsText), OPERATION(ItemOnClick))

using namespace engine;

void FakeMissionWidget::ItemOnClick() {
    const SystemUnlockHandleData* row = UnLockSystemConfig::Instance().GetData(SystemType::UnlockQuest);
    TipsText->text = MissionManager::Instance().Inited() && row
        ? "REACH LV." + row->UnlockParams + "\nTO UNLOCK"
        : "COMING SOON !";
    StopSteps();
    Start(ShowBubble());
}

Step FakeMissionWidget::ShowBubble() {
    bubble->SetActive(true);
    co_await Seconds(5);
    bubble->SetActive(false);
}
