/*
 * Writes the figures by which the player is grouped, and the resulting group ids, into one text.
 * Toggle makes the window once and afterwards only switches its node on and off.
 */
#include "shell/tester/Test_ShowGroup.h"

#include "config/GroupConfig.h"
#include "config/UserGroup.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "ui/windows/PopWindowManager.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(Test_ShowGroup, FIELD(GroupText))

void Test_ShowGroup::Toggle() {
    PopWindowManager* windows = PopWindowManager::Instance();
    // The search covers all that lies below the window manager's node, so the existing window is
    // reused instead of a second one being opened.
    if (const Test_ShowGroup* open = windows->GetNode().GetBelow<Test_ShowGroup>())
        open->GetNode().SetActive(!open->GetNode().IsActiveSelf());
    else
        windows->TryPopTipWindow("Map/UIBar/Test_Group");
}

void Test_ShowGroup::OnFrame() {
    // Gathered anew in each frame, so a change to the player's data shows without reopening the
    // window.
    const GroupMember player = GroupMember::OfPlayer();
    const auto write = [](auto value) { return NumberText::Write(value); };
    GroupText->text = "recency: " + TimeUtility::ConvertDateTime2String(player.LastPaytime) +
        " frequency: " + write(player.PayCount) + "\n monetary: " + write(player.PayAmount) +
        " maxPaid: " + write(player.HistoryMaxPay) + " group: " + write(UserGroup::GetUserGroupID()) +
        "\n Login: session: " + write(player.SessionAverage) + "\n Spin: " + write(player.SpinAverage) +
        " active: " + write(GroupConfig::GetActiveID());
}
