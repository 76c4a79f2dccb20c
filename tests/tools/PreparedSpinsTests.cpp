#include "core/spin/MachineConfig.h"
#include "core/spin/RewardResultConfig.h"
#include "engine/core/Files.h"
#include "tools/content/Assets.h"
#include "tools/content/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace fs = std::filesystem;

namespace {

// A machine of 64 stops with one paying line: three suns on it pay 8 times the bet, on other lines they are a
// near hit.
struct PreparedSpins : testing::Test {
    PreparedSpins() {
        fs::remove_all(folder);
        content::WriteFile(
            folders.content + "/schema.txt", engine::ReadFile(SOURCE_FOLDER "/content/schema.txt").value());
        Write("Symbol", "name\tsymbolType\tartAsset\nSun\tBar\t\nMoon\tBar\t\n");
        Write(
            "Reel",
            "id\treel1\treel2\treel3\n1\tSun\tSun\tSun\n2\tMoon\tMoon\tMoon\n3\tMoon\tMoon\tMoon\n4\tMoon\tMoon\tMoon\n");
        Write("Payline", "id\treel1\treel2\treel3\n1\t0\t0\t0\n");
        Write("Payout", "id\tsymbols\tpayoutType\tcount\tratio\n1\tSun\tAll\t3\t8\n");
        WriteBasic("0.1");
    }

    void Write(const std::string& sheet, const std::string& text) {
        content::WriteFile(folders.content + "/workbooks/Machine/T1_" + sheet + ".tsv", text);
    }
    void WriteBasic(const std::string& luckyReturn) {
        Write(
            "Basic",
            "key\tval\nReelCount\t3\nIsMultiLine\ttrue\nMultiLineMethod\tExhaustive\nReturnToPlayer\t0.08\n"
            "UnluckyReturnToPlayer\t0.04\nLuckyReturnToPlayer\t" +
                luckyReturn + "\n");
    }

    std::vector<std::string> Open() {
        std::vector<std::string> problems;
        opened.SetReader(content::ReaderOf(content::FindAssets(folders, problems)));
        return problems;
    }
    template <class Sheet>
    auto Rows(const std::string& sheet) {
        const auto found = opened.Load<Sheet>("Excels/Machine/T1_" + sheet + ".tsv");
        return found ? found->DataArray : decltype(found->DataArray)();
    }

    const std::string folder = testing::TempDir() + "machines";
    const content::Folders folders{folder + "/content", SOURCE_FOLDER, folder + "/made"};
    engine::Content opened;
};

TEST_F(PreparedSpins, ReturnWhatTheWorkbookAsksFor) {
    ASSERT_EQ(Open(), std::vector<std::string>());
    for (const auto& [sheet, returned] :
         {std::pair("PayoutDist", 0.08f), {"LuckyPayoutDist", 0.1f}, {"UnluckyPayoutDist", 0.04f}}) {
        const auto rows = Rows<PayoutDistSheet>(sheet);
        ASSERT_EQ(rows.size(), 1u) << sheet;
        EXPECT_FLOAT_EQ(rows[0].reward * rows[0].overallHit, returned) << sheet;
    }
    // Near hits and losses keep their proportion: 26 lines to 37 without a sun on any.
    const auto nearHits = Rows<NearHitDistSheet>("NearHitDist");
    ASSERT_EQ(nearHits.size(), 1u);
    EXPECT_FLOAT_EQ(nearHits[0].overallHit, (1 - 0.01f) * 26 / 63);
    EXPECT_EQ(Rows<RewardResultSheet>("RewardResult").size(), 64u) << "few stops are all listed";
}

TEST_F(PreparedSpins, AreComputedAnewOnlyWhenTheirWorkbookChanges) {
    Open();
    const std::string made = folders.made + "/workbooks/T1/PayoutDist.tsv";
    const auto time = fs::last_write_time(made);
    Open();
    EXPECT_EQ(fs::last_write_time(made), time);

    Write("Payout", "id\tsymbols\tpayoutType\tcount\tratio\n1\tSun\tAll\t3\t4\n");
    Open();
    EXPECT_EQ(Rows<PayoutDistSheet>("PayoutDist").at(0).reward, 4);

    WriteBasic("9"); // more often than always
    const auto problems = Open();
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_NE(problems[0].find("T1_Basic.tsv: LuckyReturnToPlayer: "), std::string::npos) << problems[0];
    EXPECT_FALSE(fs::exists(made));
}

} // namespace
