/*
 * Looks at the store as the player sees it: what activities add to its packages, the tips after a
 * purchase, and the packages themselves. The added views are registered with StoreExtraManager,
 * which hands them to the store each time it opens and keeps them when it closes. Tips wait for
 * each other, and a press on Ok brings the next one. Most checks read names or texts from the node
 * tree, so some time or an empty frame has to pass first where the store is still counting or
 * clearing up.
 */
#include "activities/winning_boost/WinningBoostViews.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "store/StoreController.h"
#include "store/StoreTips.h"
#include "store/StoreTipsExtraGrid.h"
#include "store/packages/StoreExtraManager.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/StoreManager.h"
#include "tests/WindowGame.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

namespace {

using engine::Node, engine::Ref;

// The number 1 is the entry in the list, the Id of the discount and the argument given to the
// store, which ties the visit to this coupon. The status has to be Effective before the store
// opens.
void OpenStoreWithCoupon() { // that doubles all packages
    Discount& discount = (*UserBasicData::Instance().DiscountList)[1];
    discount.Id = 1;
    discount.DiscountStatus = DiscountStatus::Effective;
    discount.Factor = 2;
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Buy, 1);
}

struct StoreExtras : WindowGame {
    // Callers keep the view in a Ref, which turns false once its node is destroyed. The tests use
    // that to see whether a view is still there.
    static Ref<Node> MakeView(const char* name) {
        Node* view = Node::Create(name);
        view->Add<engine::Image>();
        return view;
    }
    // The names of what lies in a place of the store, and is to be seen.
    static std::string ShownIn(const char* place) {
        // Names come in the order of the children, each with a space after it, and hidden views
        // are skipped. The result therefore shows order, duplicates and visibility in a single
        // comparison.
        std::string names;
        for (const Node* view : UIUtility::FindObj(place)->Children())
            names += view->IsActive() ? view->Name() + " " : "";
        return names;
    }
};

TEST_F(StoreExtras, HaveEachVisitOnTheNextGround) {
    StoreExtraManager& extras = StoreExtraManager::Instance();
    const Ref<Node> grounds[] = {MakeView("1"), MakeView("2"), MakeView("3")};
    for (Node* ground : grounds)
        extras.RegisteActivityBackGround(ground);
    std::string shown;
    const auto visit = [&] {
        Press("Top/Buy");
        shown += ShownIn("Packages/Ground");
        PressBack();
    };
    for (int i = 0; i < 5; ++i)
        visit();
    // Five visits have shown 1 2 3 1 2, so the third would be next. With two grounds left the
    // following visits show 2 and then 1: the turn has to stay within the shorter list.
    // Unregistering also destroys the view, as the last check shows.
    extras.UnregisteActivityBackGround(grounds[2]); // whose turn it is
    visit();
    visit();
    EXPECT_EQ(shown, "1 2 3 1 2 2 1 ");
    EXPECT_FALSE(grounds[2]);
}

TEST_F(StoreExtras, LieOnTheirPackageAndOutliveTheStore) {
    StoreExtraManager& extras = StoreExtraManager::Instance();
    const Ref<Node> reward = MakeView("reward"), buff = MakeView("buff");
    extras.RegisteActivityExtraReward("6", {reward});
    // The same buff is given twice and must appear once. It lies on the large package at the top,
    // product 6, and the other large one stays empty.
    extras.RegisteActivityBuff("6", {buff, buff});
    Press("Top/Buy");
    EXPECT_EQ(ShownIn("Hero/Rewards") + ShownIn("Hero/Buffs") + ShownIn("Large/Buffs"), "reward buff ");

    // The change of scene takes the store window with it. Views that were plain children of that
    // window would be gone, so they must be taken back before it is destroyed.
    world.scenes.Open("MainMapNew");
    Play(0.5);
    Press("Top/Buy");
    EXPECT_EQ(ShownIn("Hero/Buffs"), "buff ");
    extras.UnregisteActivityBuff("6", {buff});
    // No time passes in this frame, but it lets the removal finish before the tree is read.
    world.Frame(0);
    EXPECT_EQ(ShownIn("Hero/Buffs"), "");
}

TEST_F(StoreExtras, PromiseOnlyWhatAPurchaseWithACouponBrings) {
    Node* boost = Node::Create("boost");
    boost->Add<WinningBoostStoreBuff>();
    // Of the two buffs, just the first has the component that knows about coupons. The second is a
    // plain image and stays visible in both visits.
    StoreExtraManager::Instance().RegisteActivityBuff("6", {boost, MakeView("cashback")});
    OpenStoreWithCoupon();
    Play(0.5);
    EXPECT_EQ(ShownIn("Hero/Buffs"), "cashback ");
    PressBack();
    // Without the coupon the boost is back, so it was hidden for that visit and not unregistered.
    Press("Top/Buy");
    EXPECT_EQ(ShownIn("Hero/Buffs"), "boost cashback ");
}

TEST_F(StoreExtras, AreToldToWhoeverHasBoughtThemTheMostImportantFirst) {
    // The lines are added in the order 0, 5, -1, which is neither rising nor falling, so the
    // sorted result can't come about by chance.
    for (const int priority : {0, 5, -1}) {
        auto* line = MakeView(std::to_string(priority).c_str())->Add<StoreTipsExtraGrid>();
        line->priority = priority;
        StoreTipsExtraGridContainer::Instance().AddGrid(line);
    }
    StoreController::Instance().TryShowBuyTips(StoreTipType::Success, 1000);
    // The list is filled up to four lines: three real ones leave room for one empty line, and the
    // single line further down for three.
    EXPECT_EQ(ShownIn("Success/Extras/Lines"), "5 0 -1 Empty1 ");
    StoreTipsExtraGridContainer::Instance().ClearGrids();
    world.Frame(0);
    // The third argument alone brings a line of its own here, as the container has just been
    // emptied.
    StoreController::Instance().TryShowBuyTips(StoreTipType::Success, 1000, 20);
    EXPECT_EQ(ShownIn("Success/Extras/Lines"), "StoreTipsExtraGrid Empty1 Empty2 Empty3 ");
}

using StoreTipsInTurn = WindowGame;

TEST_F(StoreTipsInTurn, TellOfAUsedDiscountAfterWhatItHasBrought) {
    StoreController& store = StoreController::Instance();
    const auto buy = [&store] {
        store.TryShowBuyTips(StoreTipType::Success, 1000);
        store.TryShowBuyTips(StoreTipType::Discount);
    };
    buy();
    Press("Success/Ok");
    Press("Discount/Ok");
    EXPECT_FALSE(store.IsAtLeastOneTipShow());

    // The tips are closed while the one about the discount is still waiting. It has to be dropped
    // with them, or it would turn up after the next purchase, which used none.
    buy();
    store.CloseBuyTips();
    store.TryShowBuyTips(StoreTipType::Success, 1000);
    Press("Success/Ok");
    EXPECT_FALSE(store.IsAtLeastOneTipShow()) << "this one was bought without a discount";
}

// An earlier payment has come through while the player looks at the payment sheet.
TEST_F(StoreTipsInTurn, ThankBeforeTheyTellHowAnotherPurchaseHasEnded) {
    StoreController& store = StoreController::Instance();
    // Init comes first because the tips below are asked for by events of StoreManager and not by
    // calls to the controller.
    store.Init();
    store.TryShowBuyTips(StoreTipType::Success, 1000);
    // A restore that ends with false adds no tip of its own: after the thanks and the cancelled
    // purchase nothing is left to press.
    StoreManager::Instance().OnRestoreEndEvent.Raise(false);
    StoreManager::Instance().OnPurchaseCancleEvent.Raise(IAPData());
    Press("Success/Ok");
    Press("Cancle/Ok");
    EXPECT_FALSE(store.IsAtLeastOneTipShow());
}

struct StorePackages : WindowGame {
    static std::string TextOf(const char* label) {
        return UIUtility::FindObj(label)->Get<engine::Text>()->text;
    }
};

TEST_F(StorePackages, TakeThePlaceOfDealsWhereThereAreNone) {
    // The deals are asked for, yet there are none. The packages must then be there to be tapped,
    // and the tab must not lead to an empty page.
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Deal);
    Play(0.5);
    EXPECT_TRUE(FindPressSpot("Hero/Buy", PressKind::Tap).node);
    EXPECT_FALSE(UIUtility::FindObj("Tabs/Deals")->IsActive());
}

TEST_F(StorePackages, GiveWayToWhereATapLeads) {
    StoreController& store = StoreController::Instance();
    std::string where;
    // The callback notes whether the store is open at the very moment it is called. Since the
    // texts are appended, a second call would show up as well.
    const auto go = [&] { store.TryCloseBigStore([&] { where += IsOpen("BigStore") ? "store" : "away"; }); };
    go();
    EXPECT_EQ(where, "") << "the store isn't open";
    store.TryShowBigStore();
    Play(0.5);
    EXPECT_TRUE(IsOpen("BigStore"));
    go();
    Play(0.5);
    EXPECT_FALSE(IsOpen("BigStore"));
    store.TryShowBigStore();
    Play(0.5);
    // This visit is closed in the ordinary way. A callback left over from the visit before would
    // be called now and make the text longer.
    PressBack();
    EXPECT_EQ(where, "store") << "once, before the next window";
}

TEST_F(StorePackages, CountUpToWhatTheyBringFromWhatTheyWouldBringWithoutTheirBonus) {
    Press("Top/Buy");
    const Node& tag = *UIUtility::FindObj("Hero/Tag");
    // The package brings 192 million, three times the 64 million shown as the amount without the
    // bonus. The counting has begun but is not over right after the press; four seconds are enough
    // for it to finish.
    EXPECT_EQ(TextOf("Hero/Before"), "64,000,000");
    EXPECT_NE(TextOf("Hero/Credits"), "192,000,000");
    Play(4);
    EXPECT_EQ(TextOf("Hero/Credits"), "192,000,000");
    EXPECT_TRUE(tag.IsActive());
    EXPECT_EQ(TextOf("Frame/Packages/1/Credits"), "1,280,000") << "it has no bonus";
}

TEST_F(StorePackages, ForgetADiscountThatEndsWhileTheyCount) {
    DiscountManager& discounts = DiscountManager::Instance();
    OpenStoreWithCoupon();
    Play(0.5);
    // Half a second into the counting the discount ends. The coupon would double the package to
    // 2,560,000, so a count that went on to its old goal would stop there instead of at 1,280,000.
    discounts.ExitBigStore();
    discounts.BookToUsedDiscountOverdue.Raise();
    Play(4);
    EXPECT_EQ(TextOf("Frame/Packages/1/Credits"), "1,280,000");
}

TEST_F(StorePackages, AreBoughtByATapAnywhereOnThem) {
    world.application.isOnline = true;
    std::string bought;
    // The products are appended, so one tap that started two purchases would give "11".
    StoreManager::Instance().StartPrePurchaseEvent.Add(
        &reader, [&](const std::string& product, bool) { bought += product; });
    Press("Top/Buy");
    Press("Frame/Packages/1");
    EXPECT_EQ(bought, "1");
}

} // namespace
