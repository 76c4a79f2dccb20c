#include "config/AdBonusConfig.h"
#include "config/GroupConfig.h"
#include "config/GroupRuleConfig.h"
#include "config/UserGroup.h"
#include "core/spin/CoreMachine.h"
#include "engine/view/Text.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/TextInput.h"
#include "framework/PopViewManager.h"
#include "machine/MachineController.h"
#include "shell/tester/EventDropdown.h"
#include "shell/tester/NeedTestFunction.h"
#include "tests/OnlineGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

#include <set>

using namespace engine;

namespace {

struct TesterConsole : testing::Test, OnlineGame {
    TesterConsole() {
        world.scenes.Open("StartLoading"); // which knows the views of managers
        world.Frame(0);
        PopViewManager::Instance().Init();
    }
    static bool Run(const std::string& command, const std::string& argument = "") {
        return NeedTestFunction::Run(command, argument);
    }
};

TEST_F(TesterConsole, RunsTheChosenCommandWithTheTypedArgument) {
    UIManager::Instance().OpenGoldenFingerUi();
    world.Frame(0.1);
    Node* view = UIManager::Instance().LoadPopupAtPath("Map/UIBar/DebugConsole");
    EventDropdown* console = view->Get<EventDropdown>();
    DropDown* commands = view->GetBelow<DropDown>();
    TextInput* argument = view->GetBelow<TextInput>();
    EXPECT_FALSE(argument->GetNode().IsActive()) << "first a command must be chosen";

    const std::vector<std::string> names = NeedTestFunction::Names();
    commands->Choose(static_cast<int>(std::ranges::find(names, "SetCredits") - names.begin()) + 1);
    ASSERT_TRUE(argument->GetNode().IsActive());
    argument->SetValue("4711");
    console->InvokeSelectEvent();
    EXPECT_EQ(CreditsManager::Instance().Credits(), 4711u);
    EXPECT_EQ(view->Find("Frame/Return")->Get<Text>()->text, "SetCredits done");
    commands->Choose(1);
    EXPECT_EQ(argument->Value(), "");
    commands->Choose(0);
    EXPECT_FALSE(argument->GetNode().IsActive());
}

TEST_F(TesterConsole, TakesNonsenseWithoutHarm) {
    const std::uint64_t credits = CreditsManager::Instance().Credits();
    for (const std::string& command : NeedTestFunction::Names()) {
        if (command == "CleanCoins")
            continue;
        for (const char* argument : {"", "x", ",", "1,x", "-99999999999999999999"})
            EXPECT_TRUE(Run(command, argument));
        world.Frame(0.1);
    }
    EXPECT_EQ(CreditsManager::Instance().Credits(), credits);
    EXPECT_FALSE(Run("addcoins", "5"));
}

TEST_F(TesterConsole, MakesThePlayerOneOfAnyGroup) {
    Run("AddFirstEnterGameDays", "10"); // who is new belongs to a group of his own
    std::set<int> groups, activeGroups;
    for (int group = 2; group < 30; ++group) {
        for (int active = 2; active < 10; ++active) {
            if (!GroupRuleConfig::Instance().GetDataByID(group) ||
                !ActiveGroupRuleConfig::Instance().GetDataById(active))
                continue;
            Run("SetGroupID", std::to_string(group) + "," + std::to_string(active));
            EXPECT_EQ(UserGroup::GetUserGroupID(), group);
            EXPECT_EQ(GroupConfig::GetActiveID(), active);
            groups.insert(group);
            activeGroups.insert(active);
        }
    }
    EXPECT_GT(groups.size(), 1u);
    EXPECT_GT(activeGroups.size(), 1u);
    Run("SetGroupID", "99,2");
    EXPECT_NE(UserGroup::GetUserGroupID(), 99);
    Run("SetGroupID", "1,1");
    EXPECT_EQ(UserBasicData::Instance().TotalPayAmount, 0);
}

TEST_F(TesterConsole, ChoosesAfterHowManySpinsMachinesOfferAds) {
    UserBasicData::Instance().RegistrationTime = DateTime(); // newcomers get fewer offers
    const auto offers = [](int spins) {
        *UserMachineData::Instance().TotalSpinCount = spins;
        const AdBonusData* offer = AdBonusConfig::Instance().GetBestFitAdBonusData("M1");
        return offer ? offer->BonusType : "";
    };
    EXPECT_EQ(offers(3), "");
    Run("SetWatchBonusAdArgs", "3,5");
    EXPECT_EQ(offers(3), "doubleWin");
    EXPECT_EQ(offers(5), "freeMaxBet");
    Run("SetWatchBonusAdArgs");
    EXPECT_EQ(offers(3), "") << "as the table says";
}

TEST_F(TesterConsole, SetsTheDrawsOfAMachineOpenOrNot) {
    MachineController& machine = MachineController::Instance();
    machine.SetMachineName("M56");
    machine.Init(nullptr);
    LCG expected(777);
    const std::uint32_t first = expected.NextUInt(), second = expected.NextUInt();
    Run("SetMachineSeed", "M56,777");
    EXPECT_EQ(machine.CoreMachine()->Roller().NextUInt(), first);
    Run("SetMachineSeed", "M1,5");
    EXPECT_EQ(machine.CoreMachine()->Roller().NextUInt(), second);
    EXPECT_EQ(UserMachineData::Instance().MachineSeed("M1"), 5u);
    EXPECT_EQ(UserMachineData::Instance().MachineSeed("M56"), second);
    machine.OnExitMachine();
}

} // namespace
