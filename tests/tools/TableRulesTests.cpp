#include "engine/core/Files.h"
#include "tests/tools/Mistakes.h"
#include "tools/content/Check.h"
#include "tools/content/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace fs = std::filesystem;

namespace {

// Each rule meets one mistake in a copy of three machines that are in order.
TEST(TableRules, NameTheMistake) {
    const std::string folder = testing::TempDir() + "rules", source = SOURCE_FOLDER "/content";
    const content::Folders folders{folder + "/content", SOURCE_FOLDER, folder + "/made"};
    const std::string workbooks = folders.content + "/workbooks";
    fs::remove_all(folder);
    for (const std::string& path : content::ListFiles(source)) {
        constexpr const char* kParts[] = {
            "schema.txt",
            "art/own/",
            "art/Symbols/M4.",
            "art/Symbols/M5.",
            "art/Symbols/M21.",
            "workbooks/Core/",
            "workbooks/Machine/M4_",
            "workbooks/Machine/M5_",
            "workbooks/Machine/M21_"};
        if (std::ranges::any_of(kParts, [&](const char* part) { return path.starts_with(part); }))
            content::WriteFile(folders.content + "/" + path, engine::ReadFile(source + "/" + path).value());
    }
    content::WriteFile(
        workbooks + "/Machine/M4_Wheel.tsv", "iD\tratio\tprob\tangle\n1\t2\t30\t45\n2\t5\t10\t225\n");
    ASSERT_EQ(content::Check(folders), std::vector<std::string>());

    const Mistake cases[] = {
        {"Core/CoreSetting_Misc",
         "MegaWinThreshold\t25",
         "MegaWinThreshold\t60",
         "EpicWinThreshold: must be above 60"},
        {"Core/CoreSetting_Lucky",
         "RootRTPPoolId\t1",
         "RootRTPPoolId\t7",
         "RootRTPPoolId: there is no cell 7"},
        {"Core/CoreSetting_RTPPoolSubsection", "1\t0.7\t", "1\t0.8\t", "RTPMin: ranges of a cell"},
        {"Core/CoreSetting_RTPPoolSubsection", "RTPPool\t3", "RTPPool\t2", "RTPPoolResult: only one range"},
        {"Core/CoreSetting_RTPPoolSubsection", "1.3\t0\t", "1.3\t2\t", "the last range of cell 10 must end"},
        {"Core/CoreSetting_AdrenergicTrends", "\n2\tPostPay\t2", "\n1\tPostPay\t2", "Id: rows of one trend"},
        {"Core/CoreSetting_AdrenergicTrends", "40,60", "60,40", "SpinCountWindow: must be the least"},
        {"Core/CoreSetting_AdrenergicTrends", "Long", "Fluctuation", "RTPTrend: must lead somewhere"},
        {"Machine/M4_Basic", "ReelCount\t4", "ReelCount\tfour", "M4_Basic.tsv:2: ReelCount: \"four\""},
        {"Machine/M4_Basic", "MultiLineMethod", "MultiLinMethod", "MultiLineMethod: is missing"},
        {"Machine/M4_Basic", "0.2,0.3,0.5", "0.2,0,0.5", "NearHitProbs: each reel"},
        {"Machine/M4_Basic", "0.2,0.3,0.5", "0.2,0.4,0.5", "NearHitProbs: the shares"},
        {"Machine/M4_Basic", "ReelCount", "IsJackpot\ttrue\nReelCount", "JackpotMinBet: must be"},
        {"Machine/M4_Basic",
         "ReelCount",
         "ForceWinPayoutId\t1\nForceWinThresholdForLucky\t9\nReelCount",
         "ForceWinThresholdForNormal: must be"},
        {"Machine/M4_Wheel", "\t10", "\t0.5", ":3: prob: must be a whole number"},
        {"Machine/M4_Wheel", "225", "45", ":3: angle: another row has another ratio there"},
        {"Machine/M21_Basic", "SymbolProb", "SmallGame", "MultiLineMethod: SmallGame is for"},
        {"Machine/M21_Basic",
         "HypeEffectMinRatio\t10",
         "WheelSheetNames\tWheel",
         "M21_Basic.tsv: nobody can play this machine"},
        {"Machine/M21_Basic",
         "HypeEffectMinRatio",
         "SmallGameTypes\tDoubleDices\nHypeEffectMinRatio",
         "DoubleDicesResultRatio: must have at least 13"},
        {"Machine/M21_Basic",
         "HypeEffectMinRatio",
         "SmallGameTypes\tLuckyBucks\nBuckSymbols\t5,10\nHypeEffectMinRatio",
         "BuckSymbols: there must be a blank"},
        {"Machine/M21_Basic",
         "HypeEffectMinRatio",
         "DollarRollRatio\t5,25\nHypeEffectMinRatio",
         "DollarRollRatio: there is no bill of 25"},
        {"Machine/M21_Basic",
         "HypeEffectMinRatio",
         "LuckyDoubleDicesStopProb\t0.9,1\nHypeEffectMinRatio",
         "LuckyDoubleDicesStopProb: the last chance"},
        {"Machine/M4_Symbol", "Banana\tBar", "Banana\tCollection", "reel1: Banana is collected"},
        {"Machine/M4_Symbol", "Blank\tBlank", "Blank\tBar", "M4_Reel.tsv:3: reel1: blanks and symbols"},
        {"Machine/M4_Reel",
         "22\tBlank\tBlank\tBlank\tBlank",
         "22\tBlank\tBlank\tBlank\t",
         "reel4: strips of"},
        {"Machine/M21_Basic",
         "ReelCount",
         "ForceWinPayoutId\t1\nReelCount",
         "M21_Payout.tsv:2: payoutType: jackpots and forced wins"},
        {"Machine/M21_Reel", "unluckyProb3", "unluckyProb9", "unluckyProb3: no stop has a weight"},
        {"Machine/M5_Symbol", "\tDown\t", "\tUpDown\t", "M5_NearHit.tsv:3: symbols: Toboggan slides"},
        {"Machine/M4_Payout", "2\tMask", "3\tMask", "M4_Payout.tsv:3: id: must be 2"},
        {"Machine/M4_Payout", "Mask\tAll", "Mask,Frog\tAll", "rows of type All have one symbol"},
        {"Machine/M4_Payout", "Mask\tAll", "Mask\tOrdered", "isFixed: must be true"},
        {"Machine/M4_Payout", "Mask\tAll", "Mosk\tAll", "there is no symbol \"Mosk\""},
        {"Machine/M21_Payout", "Owl\tStart\t4\t100", "Owl\tStart\t4\t9", "ratio: is less than fewer"},
        {"Machine/M4_LuckyPayout",
         "Mask\tAll",
         "Frog\tAll",
         "M4_LuckyPayout.tsv:3: symbols: must be the same"},
        {"Machine/M4_LuckyPayout",
         "All\t3\t100",
         "All\t3\t90",
         "M4_LuckyPayout.tsv:2: ratio: must be the same"},
        {"Machine/M4_NearHit", "\t0.05", "\t0.95", "M4_Payout.tsv:2: overallHit: wins and near hits"},
        {"Machine/M4_NearHit",
         "3\tParrot\tAll",
         "30\tParrot\tUnOrdered",
         "id: there must be a row of payouts"},
    };
    ExpectNamed(folders, cases);
}

} // namespace
