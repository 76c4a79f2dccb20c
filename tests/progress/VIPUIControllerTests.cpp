/*
 * Sets a player's VIP points, opens the VIP window from the lobby and reads its texts and marks
 * back, through a frame that Show has to find before the other helpers can look into it.
 */
#include "progress/vip/VIPUIController.h"

#include "engine/view/Text.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

using namespace engine;

namespace {

struct VIPLevels : WindowGame {
    void Show(int points) {
        UserBasicData::Instance().SetVIPPoint(points, /*save=*/false);
        Press("Top/VIP");
        EXPECT_TRUE(IsOpen("VIPUI"));
        frame = UIManager::Instance().LoadPopupAtPath("Map/VIP/VIPUI")->Find("Frame");
    }
    // The type needs its namespace here, because the method's own name hides it.
    std::string Text(const char* path) const { return frame->Find(path)->Get<engine::Text>()->text; }
    bool IsSeen(const std::string& path) const { return frame->Find(path)->IsActive(); }

    Ref<Node> frame;
};

TEST_F(VIPLevels, TellHowFarTheNextOneIs) {
    Show(260);
    // The next level begins at 500, so 500 - 260 = 240 points are left.
    EXPECT_EQ(Text("Way/Points"), "260/500");
    EXPECT_EQ(Text("Note"), "240 points to GOLD VIP");
    EXPECT_TRUE(IsSeen("Levels/2/Selection"));
    EXPECT_FALSE(IsSeen("Levels/3/Selection"));
    EXPECT_EQ(Text("Levels/3/Hourly"), "+20%");
    PressBack();
    EXPECT_TRUE(IsOpen(""));
}

TEST_F(VIPLevels, EndWithTheHighest) {
    Show(75'000);
    // With no further level there is no goal to show after a slash.
    EXPECT_EQ(Text("Way/Points"), "75,000");
    EXPECT_FALSE(IsSeen("Next"));
    EXPECT_FALSE(IsSeen("Note"));
    EXPECT_TRUE(IsSeen("Levels/7/Selection"));
}

} // namespace
