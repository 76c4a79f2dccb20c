/*
 * Checks the album window and the view that reveals new cards, by pressing buttons and watching
 * nodes as a player would. The record is filled before the window opens, and the credits gained
 * show what was paid.
 */
#include "cards/album/CollectCardRevealView.h"
#include "cards/rules/CollectCardConfig.h"
#include "framework/UIUtility.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

using Places = std::vector<engine::Vec2>;

TEST(RevealedCards, LieInOneRowOrInTwo) {
    // The outer places come first and the middle one last. Five cards make a row of two above a
    // row of three, 320 apart in both.
    EXPECT_EQ(CollectCardRevealView::GetEndPositions(3), (Places{{-320, 0}, {320, 0}, {0, 0}}));
    EXPECT_EQ(
        CollectCardRevealView::GetEndPositions(5),
        (Places{{-160, 204}, {160, 204}, {-320, -204}, {0, -204}, {320, -204}}));
}

struct AlbumWindow : WindowGame {
    // As many cards as lie there from the start of a batch to that of the next one.
    std::vector<std::size_t> WatchBatches() {
        std::vector<std::size_t> batches;
        const engine::Node* shown = nullptr;
        while (UIUtility::FindObj("RevealCards/Revealing")->IsActive()) {
            const auto& cards = UIUtility::FindObj("RevealCards/Revealing/Cards")->Children();
            // A new last card marks the next batch. Looking every 0.1 would miss a batch that is
            // shorter than that.
            if (!cards.empty() && cards.back() != shown) {
                shown = cards.back();
                batches.push_back(
                    static_cast<std::size_t>(std::ranges::count_if(cards, &engine::Node::IsActive)));
            }
            Play(0.1);
        }
        return batches;
    }
};

TEST_F(AlbumWindow, ExplainsItselfOnceAndRevealsTenCardsAtATime) {
    // One new card and 22 known ones, at 1000 each, make the 22000 below.
    UserBasicData::Instance().CardNeedRevel = std::vector<int>(23, 101);
    PopWindowManager::Instance()->TryPopCollectCard();
    Play(1);
    EXPECT_TRUE(UIUtility::FindObj("CollectCardWindow/Frame/Rules")->IsActive());
    PressBack();
    ASSERT_TRUE(IsOpen("RevealCards")) << "by itself";
    PressBack();
    ASSERT_TRUE(IsOpen("CollectCardWindow")) << "and only once";
    // Leaving the reveal by the back button pays nothing, and the cards still wait.
    EXPECT_EQ(Gain(), 0u);

    Press("Groups/Reveal");
    Press("Ready/Reveal");
    EXPECT_EQ(WatchBatches(), (std::vector<std::size_t>{10, 10, 3}));
    Press("Settlement/Collect");
    EXPECT_EQ(Gain(), 22'000u) << "for all but the first";
    Press("Frame/Close");
    EXPECT_TRUE(IsOpen(""));

    PopWindowManager::Instance()->TryPopCollectCard();
    Play(1);
    EXPECT_TRUE(UIUtility::FindObj("CollectCardWindow/Frame/Groups")->IsActive()) << "no rules any more";
}

TEST_F(AlbumWindow, PaysACompleteGroup) {
    // Without this mark the rules would come first, and the groups couldn't be pressed.
    UserDeviceLocalData::Instance().CollectCardGuidShowed = true;
    // The shift binds before the |, so bits 0 to 9 and bit 21 are set.
    UserBasicData::Instance().CardCollection = {1 << 21 | 0x3FF};
    PopWindowManager::Instance()->TryPopCollectCard();
    Play(1);
    Press("Groups/Cells/Group[1]");
    Press("Cards/Collect");
    // Read from the table, so the test holds when the reward changes.
    EXPECT_EQ(Gain(), static_cast<std::uint64_t>(CollectCardGroupConfig::Instance().Find(1)->Reward));
    EXPECT_FALSE(UIUtility::FindObj("Cards/Collect")->IsActive());
    // The first press leaves the cards of the group, the second closes the window.
    PressBack();
    PressBack();
    EXPECT_TRUE(IsOpen(""));
}

} // namespace
