/*
 * Opens the popups that offer a video for credits, presses their buttons and compares the gain
 * with the amounts in AdBonusConfig. The fixture enters a machine with a big win of 30,000 in its
 * constructor and leaves it in its destructor. Open has to start each round, as it notes the
 * credits that the player has before the video.
 */
#include "config/AdBonusConfig.h"
#include "core/spin/PlayedMachine.h"
#include "machine/MachineController.h"
#include "tests/AdGame.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

namespace {

// In a machine, after a great win.
struct AdBonusWindows : AdGame {
    AdBonusWindows() {
        MachineController::Instance().SetMachineName("M56");
        MachineController::Instance().Init(nullptr);
        PlayedMachine::Instance().WinType = WinType::Big;
        PlayedMachine::Instance().WinAmount = 30'000;
    }
    ~AdBonusWindows() override { MachineController::Instance().OnExitMachine(); }

    std::vector<std::uint64_t> CreditsOf(const char* bonus) const {
        const AdBonusData* row = AdBonusConfig::Instance().GetAdBonusDataByAdType(bonus);
        return {row->BasicRewardCredits.begin(), row->BasicRewardCredits.end()};
    }
    void Open(const std::string& window) {
        UIManager::Instance().ShowPopup<PopUpControler>("Map/ADS/" + window);
        Play(0.5);
        firstCredits = CreditsManager::Instance().Credits();
    }
};

TEST_F(AdBonusWindows, PayOnceForAVideoThatWasWatchedToItsEnd) {
    for (const auto& [window, bonus] : std::initializer_list<std::pair<const char*, const char*>>{
             {"ADS_BigWin", "bigWinAds"}, {"ADS_Login", "loginAds"}, {"ADS_Fail", "failAds"}}) {
        const std::vector<std::uint64_t> credits = CreditsOf(bonus);
        for (const bool isForced : {false, true}) {
            Open(window);
            Press("Watch/Button");
            Watch(/*toItsEnd=*/false);
            EXPECT_EQ(Gain(), 0u) << window;
            Press("Watch/Button"); // it may be tried again
            Watch(/*toItsEnd=*/true);
            const std::uint64_t paid = Gain();
            // The amount has to be in the row of this bonus exactly once: one from elsewhere
            // counts 0, one that is listed twice counts 2.
            EXPECT_EQ(std::ranges::count(credits, paid), 1) << window << " pays " << paid;
            // Whichever way the window is closed, nothing may be added to what the video has paid,
            // so the gain is compared again afterwards.
            if (isForced)
                WindowManager::Instance().ClearAllWindows();
            else
                Press("Win/Button");
            EXPECT_TRUE(IsOpen("")) << window;
            EXPECT_EQ(Gain(), paid) << window;
        }
    }
}

TEST_F(AdBonusWindows, ComfortWithMoreEachTime) {
    std::vector<std::uint64_t> credits = CreditsOf("failAds");
    // The last amount is expected once more: a row of a, b and c has to pay a, b, c and c in four
    // rounds.
    credits.push_back(credits.back());
    for (const std::uint64_t expected : credits) {
        Open("ADS_Fail");
        Press("Watch/Button");
        Watch(/*toItsEnd=*/true);
        EXPECT_EQ(Gain(), expected);
        Press("Win/Button");
    }
}

} // namespace
