/*
 * Drives the lobby's billboard in a running game: panels turn by themselves, follow swipes and
 * dots, come and go, and lead to machines, the store and the room for VIPs. The fixture opens the
 * lobby and trims it to New1 and New2, so that a test starts from a known row. The tests then act
 * through presses, swipes and BillBoardManager, let game time pass, and read the result from
 * positions and lit dots. A test that opens another lobby has to fetch its root before it uses the
 * lobby pointer again.
 */
#include "ui/billboards/BillBoard.h"

#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "framework/UIUtility.h"
#include "lobby/ChangCasinosRoom.h"
#include "lobby/machines/MapMachineScrollView.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "shell/tester/OpenView.h"
#include "tests/WindowGame.h"
#include "ui/billboards/BillBoardBase.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

using namespace engine;

namespace {

constexpr std::int64_t kDay = 24 * 3'600'000;

struct BillBoards : WindowGame {
    BillBoards() {
        world.clock.SetUtc(world.clock.Utc() + 3 * kDay); // a Monday, without double experience or its eve
        // With a paid amount the Store panel stays away; LeadPlayersWhoHaveNeverPaidToTheStore
        // sets it to 0 to get that panel.
        UserBasicData::Instance().TotalPayAmount = 0.99f;
        world.scenes.Open("MainMapNew");
        Play(0.5);
        lobby = Root("MainMapNew");
        billBoard = lobby->GetBelow<BillBoard>();
        billBoard->Delete(*lobby->FindDeep("CollectCard")->Get<BillBoardBase>()); // two are left
        Play(0.1);
    }
    // Needs a root of this name in the current world, because the result of the search is
    // dereferenced as it is. Call it only after the scene has been opened.
    static Node* Root(const char* name) {
        const auto& roots = World::Current().Roots();
        return *std::ranges::find(roots, name, &Node::Name);
    }
    // The panel that fills the window, or nothing between two pages.
    std::string Seen() const {
        std::vector<BillBoardBase*> panels;
        billBoard->GetNode().GetAllBelow(panels);
        // The parent of the moving content stands still, so a panel is seen when its x is less
        // than 1 unit from the parent's. In the middle of a turn no panel meets this, and the
        // result is empty.
        const float window = billBoard->Content().Parent()->WorldPosition().x;
        const auto isSeen = [window](const BillBoardBase* panel) {
            return std::abs(panel->GetNode().WorldPosition().x - window) < 1;
        };
        EXPECT_LE(std::ranges::count_if(panels, isSeen), 1);
        const auto seen = std::ranges::find_if(panels, isSeen);
        return seen == panels.end() ? "" : (*seen)->GetNode().Name();
    }
    // Of the dots, from the left: which one is lit.
    int Lit() const {
        // Stays -1 if no active dot has an active Current, as with a single panel. The check in
        // the loop fails as soon as a second dot is lit.
        int lit = -1;
        const Node* dots = billBoard->GetNode().Find("Dots");
        for (int i = 0; i < static_cast<int>(dots->Children().size()); ++i) {
            Node* dot = dots->Children()[i];
            if (dot->IsActive() && dot->Find("Current")->IsActive()) {
                EXPECT_EQ(lit, -1);
                lit = i;
            }
        }
        return lit;
    }
    // Makes a bare panel and hands it to the manager, which may delete it again, so keep a Ref if
    // it might not survive the next frames.
    BillBoardBase& Add(const char* name) {
        Node* view = Node::Create(name);
        auto* panel = view->Add<BillBoardBase>();
        BillBoardManager::Instance().Add(*panel);
        return *panel;
    }
    // A negative share drags to the left, towards the next panel. The way is spread over ten
    // frames: with -0.4 each moves the pointer by 4% of the page width. The second after the
    // release lets the page come to rest.
    void Swipe(float share) { // of a page
        const Vec2 middle = billBoard->Content().Parent()->WorldPosition() + Vec2{0, 100};
        const Vec2 way{billBoard->Content().Parent()->Size().x * share, 0};
        world.input.Press(middle);
        for (int i = 1; i <= 10; ++i) {
            Play(1 / 60.0);
            world.input.Move(middle + way * (0.1f * static_cast<float>(i)));
        }
        Play(1 / 60.0);
        world.input.Release(middle + way);
        Play(1);
    }

    Node* lobby = nullptr;
    BillBoard* billBoard = nullptr;
};

TEST_F(BillBoards, TurnOnAndOnByThemselves) {
    EXPECT_EQ(Seen(), "New1");
    std::string seen;
    // Looks once a second and notes a panel only if it differs from the last one noted, so a long
    // rest on New1 gives one entry and the moments between two pages give none.
    for (const double end = world.clock.Time() + 24; world.clock.Time() < end; Play(1)) {
        if (const std::string panel = Seen(); !panel.empty() && !seen.ends_with(panel + " "))
            seen += panel + " ";
    }
    EXPECT_TRUE(seen.starts_with("New1 New2 New1 New2 ")) << seen;

    BillBoardBase& third = Add("Third");
    // Adding the same panel again must not give it a second place; a fourth page would break the
    // cycle of three checked below.
    BillBoardManager::Instance().Add(third);
    // The row may be anywhere after the 24 seconds, and the loop below counts its turns from New1.
    while (Seen() != "New1")
        Play(0.1);
    const char* const order[] = {"New1", "New2", "Third"};
    // Seven turns are two full rounds and one more, so the step from Third back to New1 is taken
    // twice, after turns 2 and 5.
    for (int turn = 0; turn < 7; ++turn) {
        EXPECT_EQ(Seen(), order[turn % 3]);
        EXPECT_EQ(Lit(), turn % 3);
        const Node* old = lobby->FindDeep(order[turn % 3]);
        // Taken while the panel rests. It must have moved to the left by the time it is no longer
        // seen, also when Third gives way to New1.
        const float place = old->WorldPosition().x;
        while (Seen() == order[turn % 3])
            Play(1 / 60.0);
        EXPECT_LT(old->WorldPosition().x, place) << "always in the same direction";
        while (Seen().empty())
            Play(1 / 60.0);
    }
}

TEST_F(BillBoards, FollowSwipesAndDots) {
    Add("Third");
    Swipe(-0.2f);
    EXPECT_EQ(Seen(), "New1") << "too short";
    Swipe(-0.4f);
    EXPECT_EQ(Seen(), "New2");
    Swipe(0.4f);
    // The first swipe goes from New2 back to New1, the second from there past the beginning to
    // Third.
    Swipe(0.4f);
    EXPECT_EQ(Seen(), "Third") << "round the corner";
    EXPECT_EQ(Lit(), 2);
    // Names in brackets count from 1 but Lit() from 0, so Dot[2] belongs to New2 and lights index
    // 1.
    Press("Dots/Dot[2]");
    Play(0.5);
    EXPECT_EQ(Seen(), "New2");
    EXPECT_EQ(Lit(), 1);
}

TEST_F(BillBoards, MakeRoomForTheMachinesWithTheLastPanel) {
    // The width that the machines have. It is measured anew at each call, since the container
    // grows when the billboard goes.
    const auto left = [this] { return lobby->FindDeep("Container")->LocalRect().Size().x; };
    const float room = left();
    BillBoardBase& third = Add("Third");
    Play(0.1);
    Press("Dots/Dot[3]");
    Play(0.5);
    EXPECT_EQ(Seen(), "Third");
    // Deletes the very panel that is seen, so the billboard has to fall back to one that still
    // exists.
    BillBoardManager::Instance().Delete(third);
    Play(0.1);
    EXPECT_EQ(Seen(), "New1");
    EXPECT_EQ(Lit(), 0);
    for (const char* name : {"New1", "New2"}) {
        // Checked before each deletion: with two panels and also with one the machines get no more
        // room. Only after the second deletion is the billboard inactive and the container wider.
        EXPECT_EQ(left(), room);
        BillBoardManager::Instance().Delete(*lobby->FindDeep(name)->Get<BillBoardBase>());
        Play(0.1);
        EXPECT_EQ(Lit(), -1) << "one panel has no dots";
    }
    EXPECT_FALSE(billBoard->GetNode().IsActive());
    EXPECT_GT(left(), room + 300);
    Add("New");
    Play(0.1);
    EXPECT_EQ(Seen(), "New");
    EXPECT_EQ(left(), room);
    // Eight seconds alone must not count towards the first turn: one second after Newer has come,
    // New is still there.
    Play(8);
    Add("Newer");
    Play(1);
    EXPECT_EQ(Seen(), "New") << "it rests before the first turn, too";

    world.scenes.Open("Splash");
    Play(0.1);
    // The Ref turns false when its panel is deleted, which shows that a panel added outside the
    // lobby is not kept.
    const Ref<BillBoardBase> late = &Add("Late");
    Play(0.1);
    EXPECT_FALSE(late) << "there is no lobby";
}

TEST_F(BillBoards, LeadToTheMachinesThatHaveOpenedLast) {
    const auto picture = [this](const char* panel) { return lobby->FindDeep(panel)->Get<Image>()->sprite; };
    std::vector<std::string> machines;
    for (const int level : {1, 4}) {
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(level), 0}, false);
        // The panels take their new pictures on this event; the level alone has been set silently
        // before.
        TovrelEventManager::instance().Raise(MachineUnlockEvent());
        machines = MachineUnlockUtility::MachinesUnlockedByLevel(level);
        EXPECT_EQ(picture("New1"), "Images/Lobby/" + machines[0] + "_board") << level;
        EXPECT_EQ(picture("New2"), "Images/Lobby/" + machines[1] + "_board") << level;
    }

    // Scrolls far away first, so that the machine can be in view at the end only because the panel
    // has led there. After the loop, machines holds those of level 4.
    lobby->GetBelow<MapMachineScrollView>()->ForceToScrollMachine("M90", {});
    Play(10);
    // Has to exist before the press, as it collects the events raised during its life.
    Heard<ScrollAndClickEvent> asked;
    Press("New1/Play");
    ASSERT_EQ(asked.events.size(), 1u);
    EXPECT_EQ(asked.events[0].MachineName, machines[0]);
    Play(3);
    const Node* machine = lobby->FindDeep(machines[0]);
    ASSERT_TRUE(machine);
    EXPECT_TRUE(machine->IsActive()) << "in view";
}

TEST_F(BillBoards, LeadPlayersWhoHaveNeverPaidToTheStore) {
    EXPECT_FALSE(UIUtility::FindObj("Content/Store"));
    UserBasicData::Instance().TotalPayAmount = 0;
    world.scenes.Open("MainMapNew");
    Play(0.5);
    Press("Dots/Dot[3]");
    Press("Store/Enter");
    EXPECT_TRUE(IsOpen("BigStore"));
}

TEST_F(BillBoards, LeadToTheRoomForVips) {
    OpenView("Game/UI/BillBoard/VipMachineBillboard");
    Play(0.1);
    Press("Dots/Dot[3]");
    Play(0.5);
    // The second press comes when the player is already in the room and must not lead him out
    // again.
    for (int times = 0; times < 2; ++times) {
        Press("VipMachineBillboard/Enter");
        Play(3);
        EXPECT_TRUE(ChangCasinosRoom::IsInVipRoom());
    }
}

TEST_F(BillBoards, AreNotNeededInTheLobbyWithTwoRooms) {
    OpenView("Scenes/MainMap");
    Play(0.5);
    lobby = Root("MainMap");
    const auto shine = [this](const char* machine) { // of its idle animation
        const Node* light = lobby->FindDeep(machine)->FindDeep("Shine");
        return light->IsActive();
    };
    EXPECT_FALSE(shine("M56"));
    Play(1);
    EXPECT_TRUE(shine("M56")) << "after the second that its row asks for";
    Play(5);
    EXPECT_FALSE(shine("M56"));

    UserDeviceLocalData::Instance().ISInVIPMapRoom = true;
    // The machine just unlocked wins over the remembered room: the lobby opens in Custom, scrolled
    // to M90, and so the first press on Rooms below leads to Vip.
    MachineUnlockManager::Instance().NewUnlockMachine = "M90";
    OpenView("Scenes/MainMap");
    Play(10);
    lobby = Root("MainMap");
    const auto* machines = lobby->Find("Custom")->GetBelow<MapMachineScrollView>();
    const int place = machines->GetCurPosition();
    EXPECT_GT(place, 1000) << "where the new machine is";
    for (const bool isForVips : {true, false}) {
        Press("Rooms");
        Play(0.5);
        EXPECT_EQ(lobby->Find("Vip")->IsActive(), isForVips);
        EXPECT_EQ(lobby->Find("Custom")->IsActive(), !isForVips);
    }
    // Going to the other room and back must not lose the place to which the list was scrolled.
    EXPECT_EQ(machines->GetCurPosition(), place);
}

TEST_F(BillBoards, CountDownTheDoubleDayFromItsEveOn) {
    world.clock.SetUtc(1'800'000'000'000 + 16 * 3'600'000 - 10'000); // Friday, 10 seconds to midnight
    world.scenes.Open("MainMapNew");
    Play(1 / 60.0);
    lobby = Root("MainMapNew");
    Node* panel = lobby->FindDeep("DoubleLevelUp");
    ASSERT_TRUE(panel);
    // A reference to the text itself, so the later comparisons read what the panel shows by then.
    const std::string& time = panel->Find("Time/Text")->Get<Text>()->text;
    EXPECT_TRUE(panel->Find("Tomorrow")->IsActive());
    EXPECT_EQ(time, "00:00:09");
    Play(11);
    EXPECT_FALSE(panel->Find("Tomorrow")->IsActive());
    EXPECT_TRUE(panel->Find("Today")->IsActive());
    EXPECT_EQ(time, "23:59:59");
    const Ref<Node> last = panel;
    // The clock stood just after midnight, so a day more ends the double day, and the panel has to
    // delete itself.
    world.clock.SetUtc(world.clock.Utc() + kDay);
    Play(0.1);
    EXPECT_FALSE(last);
}

} // namespace
