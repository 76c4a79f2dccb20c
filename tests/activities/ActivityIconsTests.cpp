/*
 * Registers plain nodes as activity icons and checks where they end up: in pages of three inside a
 * machine, side by side in the lobby. Page() reads what is visible from the positions of the
 * pager's cells, and Turn() presses the pager's button and reads again. The later tests send coins
 * to the icons and look at where they land and when the callback comes.
 */
#include "activities/icons/ScrollerController.h"
#include "activities/icons/UnifiedActivityIcon.h"
#include "events/SceneEvents.h"
#include "framework/UIUtility.h"
#include "tests/GameRun.h"
#include "ui/effects/CollectFlyMovement.h"
#include "ui/windows/PopWindowManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct ActivityIcons : testing::Test {
    ActivityIcons() { run.Enter("M56"); }
    // Static, as it runs while the member run is being initialized. The folder is emptied first,
    // so no player saved by an earlier test is loaded.
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "activityicons";
        std::filesystem::remove_all(folder);
        return folder;
    }

    // The level decides the place, lower ones first. The tests with several icons use the letter's
    // own code, so alphabetical order is the expected one.
    Ref<Node> Register(const std::string& name, int level) {
        Node* icon = Node::Create(name);
        PopWindowManager::Instance()->RegisteActivityEntranceObject(icon, level);
        return icon;
    }
    ScrollerController& Pager() {
        return *UIUtility::FindObj("ActivityIcons")->GetBelow<ScrollerController>();
    }
    // Those that are seen, from above.
    std::string Page() {
        std::string names;
        for (int i = 0; i < Pager().CellCount(); ++i) {
            Node* cell = Pager().FindCell(i);
            // The height of the cell in the pager's own space, measured from its middle. An index
            // without a cell gets a height far outside, so it isn't counted.
            const float height =
                cell ? Pager().GetNode().ToWorld().ApplyInverse(cell->WorldPosition()).y : 1e6f;
            if (std::abs(height) < Pager().GetNode().Size().y / 2)
                names += cell->Find("Icon")->Children().at(0)->Name();
        }
        return names;
    }
    std::string Turn() {
        Pager().JumpButton_OnClick();
        // Time for the page to finish moving.
        run.PlayFrames(30);
        return Page();
    }

    GameRun run{NewFolder()};
};

TEST_F(ActivityIcons, StandThreeAtATimeInMachines) {
    for (const char* name : {"C", "B", "A"})
        Register(name, name[0]);
    EXPECT_EQ(Page(), "ABC") << "by their levels";
    // Three icons fill one page, so turning changes nothing.
    EXPECT_EQ(Turn(), "ABC");
    const Ref<Node> fourth = Register("D", 'D');
    // The last page is kept full: with four icons it moves on by one, and the next turn leads back
    // to the start. With seven the pages are ABC, DEF and EFG.
    EXPECT_EQ(Turn(), "BCD");
    EXPECT_EQ(Turn(), "ABC");
    for (const char* name : {"E", "F", "G"})
        Register(name, name[0]);
    EXPECT_EQ(Turn(), "DEF");
    EXPECT_EQ(Turn(), "EFG");
    EXPECT_EQ(Turn(), "ABC");

    // Without D and with H there are seven again, A B C E F G H. In the next machine the second
    // page is therefore EFG and the last one FGH.
    fourth->Destroy();
    ScenesController::Instance().EnterMainMapScene();
    Register("H", 'H'); // while the scenes change
    run.PlayFrames(30);
    run.Enter("M1");
    EXPECT_EQ(Turn(), "EFG");
    EXPECT_EQ(Turn(), "FGH");
}

// An event closes and opens again within a frame whenever the player's data are loaded.
TEST_F(ActivityIcons, StandSideBySideInTheLobbyAlsoWhenTheyComeBack) {
    run.EnterLobby();
    // The reference keeps the icon alive while it is unregistered below.
    const Ref<Node> icon = Register("A", 1);
    icon->SetSize({150, 150});
    // Two frames let the bar arrange its icons before the position is read.
    const auto place = [&] {
        run.PlayFrames(2);
        return icon->WorldPosition().x;
    };
    const float before = place();
    EXPECT_GT(before, UIUtility::FindObj("BottomBarActivity")->WorldPosition().x);
    // No frame is played between the two calls, so the bar has to cope with both at once and put
    // the icon back exactly where it was.
    PopWindowManager::Instance()->UnregisteActivityEntranceObject(icon);
    PopWindowManager::Instance()->RegisteActivityEntranceObject(icon, 1);
    EXPECT_EQ(place(), before);
}

// They look for their place as soon as the machine is there.
TEST_F(ActivityIcons, OfOffersLieInTheBarThatAMachineHasOfItsOwn) {
    struct Finder : Object {
        Ref<Node> place;
        void OnLoadSceneFinished(const LoadSceneFinishedEvent&) { place = UIUtility::FindObj("GiftParent"); }
    } finder;
    // Added before the machine is entered, or the event would be missed. The place is looked up
    // inside the handler, which proves that it exists by then and not just some frames later.
    TovrelEventManager::instance().AddListener(&finder, &Finder::OnLoadSceneFinished);
    run.Enter("M87");
    run.PlayFrames(2);
    EXPECT_TRUE(finder.place);
}

TEST_F(ActivityIcons, AreReachedByWhatFliesToThem) {
    int ends = 0;
    const auto fly = [&](const Node* icon) {
        UnifiedActivityIcon::TryActivityCollect(
            icon, "Images/UI/coin", [&ends] { ++ends; }, 1);
    };
    fly(nullptr);
    fly(Register("A", 1));
    // In a machine the callback waits for the flight, even if there is no icon to fly to.
    EXPECT_EQ(ends, 0);
    run.PlayFrames(60);
    EXPECT_EQ(ends, 2);
    run.EnterLobby();
    fly(nullptr);
    // In the lobby, without an icon, the callback comes within the call, as no frame has been
    // played since.
    EXPECT_EQ(ends, 3);
}

TEST_F(ActivityIcons, OfOtherPagesAreReachedByTheButtonThatLeadsThere) {
    std::vector<Ref<Node>> icons;
    for (const char* name : {"A", "B", "C", "D", "E", "F", "G"})
        icons.push_back(Register(name, name[0]));
    ASSERT_EQ(Turn(), "DEF");
    // Sends a coin and remembers its last position while it exists; once the picture is gone, the
    // end stays as it was. The result is how far from the target the flight ended.
    const auto distance = [&](const Node* icon, const Node& target) {
        UnifiedActivityIcon::TryActivityCollect(icon, "Images/UI/coin", {}, 1);
        Vec2 end;
        for (int frame = 0; frame < 60; ++frame) {
            run.PlayFrame();
            if (const auto* picture = UIUtility::FindObj("Collected")->GetBelow<MoveCell>())
                end = picture->GetNode().WorldPosition();
        }
        return std::hypot(end.x - target.WorldPosition().x, end.y - target.WorldPosition().y);
    };
    // The page shows DEF, so E can be reached itself, while A is out of sight and its coin goes to
    // the Next button.
    EXPECT_LT(distance(icons[4], *icons[4]), 1);
    EXPECT_LT(distance(icons[0], *UIUtility::FindObj("ActivityIcons")->FindDeep("Next")), 1);
}

} // namespace
