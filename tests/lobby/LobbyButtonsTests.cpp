/*
 * Looks for buttons in the lobby's bars that a player couldn't press, and for bars too narrow for
 * their offers. The first test saves a player who has paid, starts a server, and visits the lobby
 * at noon of several days with the server's clock moved to match. FindFaults returns its findings
 * as text, so an empty string means a good bar and a failure lists all that is wrong with it. The
 * second test fills the bars without a server.
 */
#include "engine/view/Button.h"
#include "engine/widgets/Layout.h"
#include "framework/UIUtility.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"
#include "tests/WindowGame.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

// Equal heights with ratios of 16:9, 4:3 and 20:9, so that only the width changes.
constexpr engine::Vec2 kScreens[] = {{1920, 1080}, {1440, 1080}, {2400, 1080}};

// Buttons of a bar that lie partly outside of the screen, or whose middle belongs to something else.
std::string FindFaults(engine::World& world, const char* bar) {
    engine::Node& lobby = **std::ranges::find(world.Roots(), "MainMapNew", &engine::Node::Name);
    // The world's origin is the middle of the screen: 1920 x 1080 reaches from (-960, -540) to
    // (960, 540).
    const engine::Rect screen{world.Size() * -0.5f, world.Size() * 0.5f};
    std::vector<engine::Button*> buttons;
    lobby.Find(bar)->GetAllBelow(buttons);
    std::string faults;
    for (const engine::Button* button : buttons) {
        const engine::Node& node = button->GetNode();
        // Buttons that can't be pressed now may be covered or outside, but they still count in the
        // check of the size below.
        if (!button->IsLive())
            continue;
        const engine::Rect rect = node.LocalRect();
        const engine::Vec2 middle = node.ToWorld().Apply(rect.min + rect.Size() * 0.5f);
        const engine::Node* touched = world.input.TargetAt(middle);
        // The touch must reach the button's own node; one of its children taking it counts as a
        // fault too.
        if (touched != &node)
            faults += node.Path() + " lies below " + (touched ? touched->Path() : "nothing") + "\n";
        if (!screen.Contains(node.ToWorld().Apply(rect.min)) ||
            !screen.Contains(node.ToWorld().Apply(rect.max)))
            faults += node.Path() + " does not fit on the screen\n";
    }
    // Without this a bar whose buttons weren't found would pass as free of faults.
    EXPECT_GT(buttons.size(), 5u);
    return faults;
}

// Events and offers bring buttons of their own, most to somebody who has paid a little. All days:
//   tools/lobby
TEST(LobbyButtons, CanBePressedWhateverIsOpen) {
    std::vector<int> days = {18, 57};
    // DAYS=3 replaces the two chosen days with 0, 1 and 2.
    if (const int all = TimesOr("DAYS", 0)) {
        days.resize(all);
        std::iota(days.begin(), days.end(), 0);
    }
    const std::string folder = testing::TempDir() + "lobbybuttons/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    {
        // The block ends this game before the visits open the same player folder.
        TestGame game;
        game.world.application.dataFolder = folder + "player";
        UserBasicData::Instance().SetUserLevelData({30, 0}, /*save=*/false);
        UserBasicData::Instance().RecordPayAmount(4.99f, /*save=*/true);
    }
    const TestServer server(folder + "server", BUILD_FOLDER "/content/server");
    for (const int day : days) {
        // In seconds. The server is told the distance from the real time, so that it and the visit
        // agree on the day.
        const std::int64_t noon = kFirstDay + day * kDay + kDay / 2;
        server.Control(R"({"clock": )" + std::to_string(noon - std::time(nullptr)) + "}");
        Visit game(folder + "player", server.Address(), noon);
        for (const engine::Vec2 size : kScreens) {
            game.world.screen.SetSize(size);
            game.Stay(2);
            for (const char* bar : {"Top", "Bottom"})
                EXPECT_EQ(FindFaults(game.world, bar), "") << "day " << day << ", " << size.x << " wide";
        }
        if (days.size() > 2)
            std::printf("day %d\n", day);
    }
}

TEST_F(WindowGame, HasRoomForAllOffersInItsBars) {
    const struct {
        const char* bar;
        std::vector<const char*> offers;
    } cases[] = {
        {"Map/TopBar", {"Game/SpecialOfferIcon", "Game/UI/BillBoard/DoubleLevelUpIcon"}},
        {"Game/TopBar",
         {"Game/SpecialOfferIcon",
          "Game/UI/BillBoard/DoubleLevelUpIcon",
          "Game/Ui/MachineRewardAd/DoubleWinRewardAdButton"}}};
    for (const auto& c : cases) {
        engine::Node* bar = UIUtility::CreateObj(c.bar);
        // Everything is switched on at once, as the bar is widest then.
        for (engine::Node* control : bar->Children())
            control->SetActive(true);
        engine::Node* place = bar->Find("GiftParent");
        place->Find("WatchAds")->SetActive(true);
        for (const char* offer : c.offers)
            UIUtility::CreateObj(offer, place);
        EXPECT_LE(bar->Get<engine::Layout>()->Needed().x, world.Size().x) << c.bar;
    }
}

} // namespace
