/*
 * Checks the rules that content::Check applies to the game's own tables, by way of small mistakes.
 * The test copies the parts of the content folder that the rules need into a temporary folder,
 * shortens others to stubs, and first makes sure that nothing is reported for this copy. Then a
 * list of text changes, with the messages they must cause, goes to ExpectNamed together with that
 * folder. The changes are tied to the present text of the tables, so an edit of the game's content
 * may need an edit here.
 */
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "tests/tools/Mistakes.h"
#include "tools/content/Check.h"
#include "tools/content/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

// Each rule meets one mistake in a copy of the game's tables.
TEST(GameRules, NameTheMistake) {
    // The source ends with a slash because the paths from ListFiles are joined right behind it.
    const std::string folder = testing::TempDir() + "game-rules", source = SOURCE_FOLDER "/content/";
    const content::Folders folders{folder + "/content", SOURCE_FOLDER, folder + "/made"};
    // Leftovers of an earlier run, perhaps with one of the changes still in them, would spoil the
    // check of the untouched copy below.
    std::filesystem::remove_all(folder);
    for (const std::string& path : content::ListFiles(source)) {
        // Tables of Core and Machine aren't copied. Machines still have to exist, because other
        // tables refer to them by name, so their _Basic.tsv files become stubs further down.
        const bool isOther = path.starts_with("workbooks/Core/") || path.starts_with("workbooks/Machine/");
        // SortingConfig.txt is needed as a filler for the events below, and CardPackageConfig.txt
        // because rules compare it with the tables of rewards and stamp products. The schema has
        // to come along too, as it gives the sheets their columns and types.
        if ((path.starts_with("workbooks/") && !isOther) || path == "schema.txt" ||
            path == "texts/SortingConfig.txt" || path.ends_with("/CardPackageConfig.txt"))
            content::WriteFile(folders.content + "/" + path, engine::ReadFile(source + path).value());
        else if (path.ends_with("_Basic.tsv")) // as much as a machine needs to be one
            content::WriteFile(folders.content + "/" + path, "key\tval\nMultiLineMethod\tExhaustive\n");
    }
    // The rest of the list is about files that aren't here.
    const engine::Json bundles =
        engine::Json::parse(engine::ReadFile(source + "bundles.json").value(), nullptr, true, true);
    // Starts as null and turns into an object with the first name put in. Comments in the list are
    // skipped because of the last argument of parse above.
    engine::Json events;
    for (const auto& [name, resources] : bundles.at("events").items()) {
        // The type is spelled out so that the Json element is converted to a string; with auto it
        // would stay Json, which has no starts_with.
        for (const std::string resource : resources) {
            // Resources outside the tables weren't copied, apart from a few texts, and would be
            // reported as patterns that no resource fits.
            if (resource.starts_with("Excels/"))
                events[name].push_back(resource);
        }
        // The name has to stay even if no table belongs to the event: rows of the activities refer
        // to events by name, as the case with charge in place of charge1 shows. The filler is a
        // file copied above, so the pattern fits something.
        if (!events.contains(name))
            events[name] = {"SortingConfig.txt"}; // none may be empty
    }
    // Writes the events alone; other keys of the list are dropped together with the resources they
    // refer to.
    content::WriteFile(folders.content + "/bundles.json", engine::Json{{"events", events}}.dump());
    std::vector<std::string> problems = content::Check(folders);
    // The pictures of cards are named in the tables but weren't copied, so these messages are
    // expected and are taken out before the comparison.
    std::erase_if(problems, [](const std::string& problem) { // nor are those of cards
        return problem.find(": there is no picture Images/Large/") != problem.npos;
    });
    // An assertion, not an expectation: with a mistake in the untouched copy it would be unclear
    // whether a message below came from the change.
    ASSERT_EQ(problems, std::vector<std::string>());

    const Mistake cases[] = {
        {"Activities/ActivitiesSetting_Activity", "\n2101\t", "\n2701\t", ":4: ID: players' progress"},
        {"Activities/ActivitiesSetting_Activity", "\t5\t8\t", "\t5\t5\t", "EndDate: must be after StartDate"},
        {"Activities/ActivitiesSetting_Activity", "\t1.5\t", "\t1.x\t", "ActivityValue: must be a factor"},
        {"Activities/ActivitiesSetting_Activity", "\tM87\t", "\tM870\t", "there is no machine M870"},
        {"Activities/ActivitiesSetting_Activity", "\t61\t", "\t610\t", "Param: must be the id of a machine"},
        {"Activities/ActivitiesSetting_Activity",
         "\t1;5",
         "\t1,5",
         "ActivityValue: must be 2, or 1; and the"},
        {"Activities/ActivitiesSetting_DoubleSpecialWin", "\t2\n", "\t1.5\n", "must be a whole number"},
        {"Activities/ActivitiesSetting_WinningBoost", "\t0,1,", "\tx,1,", "the numbers of two pictures"},
        {"Activities/ActivitiesSetting_Activity",
         "\tcharge1",
         "\tcharge",
         "bundles.json has no event charge"},
        {"Activities/ActivitiesSetting_ChargeActivity",
         "74;",
         "73;",
         ":4: ProductId: the title of product 73"},
        {"Activities/ActivitiesSetting_FranticSpin",
         "\t605",
         "\t699",
         ":6: RewardIds: reward 699 must have one"},
        {"Activities/ActivitiesSetting_FranticSpin",
         "\t605",
         "\t114",
         ":6: RewardIds: reward 114 must have one"},
        {"texts/Activities/cardseason1/CardPackageConfig.txt",
         "count\": 8",
         "count\": 9",
         "CardPackageConfig.txt: a challenge of 9"},
        {"Activities/ActivitiesSetting_InfinityMachine", "\t1,3", "\t1,9", "CardPackageConfig.txt: the claw"},
        {"Game/GameSetting_Rewards", "\n613\t", "\n612\t", "CardPackageConfig.txt: reward 612 must have one"},
        {"Game/GameSetting_Rewards",
         "CollectCardFranticWild",
         "VipExp",
         "CardPackageConfig.txt: the claw machine has no picture"},
        {"Game/GameSetting_StoreStampProduct", "\n4\t", "\n7\t", "CardPackageConfig.txt: product 4 brings"},
        {"Game/GameSetting_AdBonus", "\t70,25,5", "\t70,25", ":4: Rate: there must be one for each"},
        {"Game/GameSetting_AdStrategy",
         "\t0,0.05,0.1",
         "\t0,0.05",
         ":3: InterstitialProbability: there must"},
        {"Game/GameSetting_BackFlowRewardLTLucky", "\n7", "\n2", ":3: Days: must be above the row before"},
        {"Game/GameSetting_BankruptCompensate",
         "\n10-",
         "\n11-",
         ":3: Key: must be a range that begins at 10"},
        {"Game/GameSetting_BetOption", "type1", "type2", ":2: Key: there must be one list \"type1\""},
        {"Game/GameSetting_BetOption", "1000,2000", "2000,1000", ":2: Options: bets must rise"},
        {"Game/GameSetting_BetOption", ",100000000\t", "\t", "BetOptionsIndex: must be 19, the highest bet"},
        {"Game/GameSetting_BetUnlockSetting", "\n1\t", "\n2\t", ":2: Level: must be 1"},
        {"Game/GameSetting_BetUnlockSetting", "\n2\t4", "\n2\t0", ":3: BetOptionsIndex: a new level"},
        {"Game/GameSetting_BetUnlockSetting", "\n1\t", "\n1\t-", ":2: BetOptionsIndex: \"-4\" is outside"},
        {"Game/GameSetting_Chest", "70,25,5", "70,25", ":2: Weights: there must be one for each Reward"},
        {"Game/GameSetting_Chest", "21,22", "21,99", "Reward: there is no \"99\" in Rewards.Id"},
        {"Game/GameSetting_CollectCard", "\t1\t9\t", "\t1\t8\t", ":11: Index: must be 9, the card's place"},
        {"Game/GameSetting_CollectCardGroup", "\n4\t", "\n4\t1\t\t\t\n5\t", "Group: no card belongs to it"},
        {"Game/GameSetting_CardWeightByBet", "\n10000\t", "\n0\t", ":3: Bet: must be above"},
        {"Game/GameSetting_Compensation", "Others", "Other", "Type: there must be a row \"Others\""},
        {"Game/GameSetting_Dice", "\t600000", "\t600001", ":3: Minreward: must go on where the row before"},
        {"Game/GameSetting_Dice", "0.1667,0.1666", "0.3333", ":2: Probability: there must be one for each"},
        {"Game/GameSetting_Dice", "\t0.1667", "\t16", ":2: Probability: all must be 1 together"},
        {"Game/GameSetting_FriendSetting", "GiftCoins", "GiftCoin", ": GiftCoins: must be there"},
        {"Game/GameSetting_Group", "\t8\t", "\t7\t", ":11: GroupID: there is nothing for group 8 with 4"},
        {"Game/GameSetting_Group", "\t7,8\t", "\t7,9999\t", "SmallBuy: there is no \"9999\""},
        {"Game/GameSetting_Group", "1,2,3,4,5,6", "1,2,3,4,5,7", ":2: Buy: the title of product 7"},
        {"Game/GameSetting_GroupRepresent", "PayAmout", "PayAmount", "Model: there must be one row PayAmout"},
        {"Game/GameSetting_GroupRepresent",
         "\nSession",
         "\nAge\t0\t\nSession",
         "Model: the game knows no such"},
        {"Game/GameSetting_GroupRepresent", "\t1,20,", "\t1,", ":2: PresentValue: there must be one more"},
        {"Game/GameSetting_GroupRule",
         "\t0,1,2,3,4\t",
         "\t0,1,2,3\t",
         ":8: PayAmout: the last row must accept"},
        {"Game/GameSetting_GroupRule", "\n2\t0,1", "\n2\t1", ":8: HasPayInWeek: the last row must accept"},
        {"Game/GameSetting_GroupRule2", "\n3\t", "\n13\t", ":3: ID: \"13\" is outside"},
        {"Game/GameSetting_GroupRule2", "\n2\t0,", "\n2\t", ":4: Spin: the last row must accept"},
        {"Game/GameSetting_IAPCatalog", "\n2\t", "\n1\t", ":2: ID: each product has an id of its own"},
        {"Game/GameSetting_IAPCatalog", "\tWheelOfLuck1", "\tWheel", "product 23 must lead to WheelOfLuck"},
        {"Game/GameSetting_IAPCatalog", "\tRevive1", "\tOne MORE", ":2: IAPID: the title of product 28"},
        {"Game/GameSetting_JackpotNew", "M81\tMega", "M3\tMega", ":8: MachineName: must stand in one of"},
        {"Game/GameSetting_JackpotNew", "M81\tMega", "M81\tBig", "JackpotType: the machine has this pool"},
        {"Game/GameSetting_JackpotNew", "8,16", "16,8", ":4: Addition: must be a lower"},
        {"Game/GameSetting_JackpotNew", "150000,", "90000,", ":4: Max: must be a lower"},
        {"Game/GameSetting_JackpotNew", "250000\t", "2500000000\t", ":4: Max: "},
        {"Game/GameSetting_LevelConfig", "\n50\t", "\n51\t", ":51: Level: must be 50"},
        {"Game/GameSetting_LevelConfig", "\n3\t70000", "\n3\t0", ":4: RequiredXP: \"0\" is outside"},
        {"Game/GameSetting_MachineUnlockSetting", "M4\t4", "M4\t3", ":4: Id: each machine has a number"},
        {"Game/GameSetting_MachineUnlockSetting", "M4\t4", "M104\t4", "Key: machine M104 has no workbook"},
        {"Game/GameSetting_BetOption", "\t\n", "\tM99\n", ":2: Machines: there is no machine M99"},
        {"Game/GameSetting_BetOption", "M81", "M1", ":3: Machines: the lobby has no VIP machine M1"},
        {"Game/GameSetting_MapSetting", "\tM56\n", "\tM81\n", "NewPlayerEnterMachine: M81 is not open"},
        {"Game/GameSetting_MapSetting", "HourBonusStep\t5", "HourBonusStep\t5x", "HourBonusStep: \"5x\""},
        {"Game/GameSetting_MapSetting",
         "HourBonusStep",
         "AutoBetThreshold",
         "AutoBetThreshold: is there twice"},
        {"Game/GameSetting_MapSetting",
         "MachineComment_MinInterval",
         "Other",
         "MachineComment_MinInterval: must"},
        {"Game/GameSetting_MapSetting", "SubLevelExp\t10,", "SubLevelExp\t10;", "SubLevelExp: \"10\" is not"},
        {"Game/GameSetting_MapSetting",
         "MomentsCampaigns\t",
         "MomentsCampaigns\tCARD,600",
         "MomentsCampaigns: \"CARD,600\" is not"},
        {"Game/GameSetting_MapSetting",
         "M68,M75",
         "M68,M75,M81",
         "JackpotNew.tsv:8: MachineName: must stand"},
        {"Game/GameSetting_MapWheel", "\t36\t", "\t37\t", ":2: Angle: all of wheel 1 must be 360"},
        {"Game/GameSetting_MapWheel", "\t22\n", "\t0.22\n", ":2: Weight: \"0.22\" is not a whole number"},
        {"Game/GameSetting_NewPiggyBank", "\n2\t18\t2", "\n2\t18\t3", ":3: Level: must be 2"},
        {"Game/GameSetting_PayRotaryTable", "\n3\t", "\n4\t", ":5: BonusID: must be 3"},
        {"Game/GameSetting_PayRotaryTable", "\t30\n", "\t31\n", ":2: Angle: all must be 360 together"},
        {"Game/GameSetting_PayRotaryTable", "\t0.14,", "\t0.15,", ":2: Prob: all cells must be 1 together"},
        {"Game/GameSetting_PiggyBank", "\t0\t0.05", "\t9\t0.05", ":4: MaxCredits: must be 0: the last row"},
        {"Game/GameSetting_PiggyInfo", "\n2\t2\t", "\n2\t3\t", ":3: MinPayTimes: must go on where"},
        {"Game/GameSetting_UiWindows", "\nActivity\t", "\nDailyBonus\t", ":2: ID: each row has a window"},
        {"LocalNotification/NewLocalNotification_NewLocalNotification",
         "\t06:00:00",
         "\t06:60:00",
         ":3: Time: \"06:60:00\" is no time"},
        {"LocalNotification/NewLocalNotification_NewLocalNotification",
         "\t20:00:00",
         "\t20h",
         ":5: ExtraParams: \"20h\" is no time"},
        {"LocalNotification/NewLocalNotification_NewLocalNotification",
         "\t0\t11:00:00",
         "\t7\t11:00:00",
         ":7: Day: \"7\" is no day"},
        {"LocalNotification/NewLocalNotification_NewLocalNotification",
         "\tg 0\t",
         "\tmore 0\t",
         ":10: Recharge: \"more 0\" is no filter"},
        {"LocalNotification/NewLocalNotification_NewLocalNotification",
         "Week\t\t",
         "DayInPeriod\tsoon\t",
         "StartDate: \"soon\" is no date"},
        {"System/SystemSetting_ClubConfig", "3,100;7", "3,100;7x", ":22: ConfigVal: \"7x\" is not a number"},
        {"System/SystemSetting_SystemUnlockHandle", "\t5\t", "\tfive\t", ":2: UnlockParams: must be a level"},
        {"System/SystemSetting_SystemUnlockHandle", "Level\t10", "Level;Level\t10", ":3: UnlockParams: must"},
        {"System/SystemSetting_SystemUnlockHandle",
         "UnlockBingo",
         "UnlockQuest",
         ":2: SystemType: each row has"},
        {"Game/GameSetting_VIP", "M81", "V1", ":3: ExclusiveMachine: the lobby has no VIP machine V1"},
        {"Game/GameSetting_VIP", "Bronze\t0", "Bronze\t5", ":2: VIPLevelNeedPoint: needs rise from 0"},
        {"Game/GameSetting_VIP", "\t500\t", "\t50\t", ":4: VIPLevelNeedPoint: needs rise from 0"},
        {"Game/GameSetting_VIP", "Super\t0", "Super\t1", ":9: VIPLevelNeedPoint: must be 0"},
        {"Game/GameSetting_Rewards",
         "\n21\tCredits\t50000\t",
         "\n21\tRewardPack\t0\t22,1;99,2",
         "RewardParam: there is no \"99\""},
        {"IAP/IAPSetting_Deal", "\t3\t0\n", "\t6\t0\n", "Parameter: there is no \"6\" in Discount"},
        {"IAP/IAPSetting_Deal", "\t59\t", "\t60\t", "Parameter: there is no \"60\""},
        {"Localization/Localization_Content",
         "dice_infoTextLine6",
         "dice_infoTextLine5",
         "Line5 is there twice"},
        {"NewMission/NewMissionSetting_NewMission", "\n111\t", "\n110\t", "Id: each mission has a number"},
        {"NewMission/NewMissionSetting_NewMission", "\n111\t", "\n16384\t", ":3: Id: \"16384\" is outside"},
        {"NewMission/NewMissionSetting_NewMissionGroup", "\tDaily", "\tActive", "weekday 7 at InflatLevel 7"},
        {"NewMission/NewMissionSetting_NewMissionGroup", "\tWeekly", "\tActive", "must be 10 weekly chains"},
        {"NewMission/NewMissionSetting_NewMission", "\t1\t2\t11\t", "\t1\t2\t7\t", "the number of a daily"},
        {"NewMission/NewMissionSetting_NewMission",
         "\tBig,Epic,",
         "\tBig,Epik,",
         "the condition SpecialWin Big,Epik,Jackpot,Huge,Incredible doesn't read"},
        {"NewMission/NewMissionSetting_NewMission", "\t5000\t", "\t5,000\t", "MoreBet 5,000 doesn't read"},
        {"NewMission/NewMissionSetting_NewMission",
         "\tMoreBet\t",
         "\tMoreBet;LessBet\t",
         "must be a parameter"},
        {"NewMission/NewMissionSetting_NewMission",
         "AppointMachine\t56\t",
         "AppointMachine\t90\t",
         "M90 yet"},
        {"NewMission/NewMissionSetting_NewMissionTarget",
         "\t401\t1\t",
         "\t401\t2\t",
         "ExpansiveLevel: nobody can buy"},
        {"NewMission/NewMissionSetting_NewMissionTarget",
         "\t301\t",
         "\t999\t",
         "Reward: there is no \"999\""},
        {"NewMission/NewMissionSetting_PassStage", "\n5\t", "\n6\t", ":6: Stage: must be 5"},
        {"System/SystemSetting_OTOStrategy",
         "\n1\t",
         "\n2\t",
         ":3: ConfigIndex: OneTimeOffer has no such row"},
        {"System/SystemSetting_OneTimeOffer", "\t102,", "\t112,", ":2: ProductIDs: there is no"},
        {"System/SystemSetting_NumericalInflationRule",
         "80\t",
         "8\t",
         "ReachingCondition: there must be a level"},
        {"System/SystemSetting_NumericalInflationRule",
         "\t8,30,",
         "\t8,",
         "InflationRatio: there must be one"},
    };
    // Two changes to one cell can meet two rules. In Dice, 0.3333 in place of 0.1667,0.1666 keeps
    // the sum and lowers the count, while 16 in place of 0.1667 keeps the count and spoils the
    // sum. Some changes are reported far from where they were made: a renumbered row in Rewards is
    // named under CardPackageConfig.txt, and one more machine in MapSetting under JackpotNew.tsv.
    // The checks therefore have to cover the whole folder, not the changed table alone.
    ExpectNamed(folders, cases);
}

} // namespace
