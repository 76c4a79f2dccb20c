/*
 * Checks that an event adds cards to store packages, shows them in the store and hands them out on
 * payment. The fixture puts the event's bundle in place, answers the schedule request with its own
 * table and then starts the managers in order. A purchase is announced first and paid later, and
 * the announcement decides whether cards come with it. Handed-out cards are gathered through a
 * reward listener.
 */
#include "activities/collect_card/CollectCardActivityController.h"
#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/StoreEvents.h"
#include "progress/rules/RewardsManager.h"
#include "store/StoreTipsExtraGrid.h"
#include "store/rules/StoreManager.h"
#include "tests/OnlineGame.h"
#include "tests/TestContent.h"
#include "userdata/IAPData.h"

namespace {

constexpr std::int64_t kNow = 1'800'000'000;
constexpr const char* kSchedule = "Excels/Activities/ActivitiesSetting_Activity.tsv";

// Objects from the managers are shared, so the fixture keeps only its schedule, the listener and
// the cards received.
struct CardsWithPackages : testing::Test, OnlineGame {
    CardsWithPackages() {
        const std::filesystem::path bundle = BUILD_FOLDER "/content/server/events/Android/collectcard1";
        const std::filesystem::path file = ActivityAssetManager::GetActivityAssetFilePath("collectcard1");
        std::filesystem::create_directories(file.parent_path());
        // Puts the bundle where downloads are kept, so the event counts as downloaded. The copy
        // throws if the file is already there, so the folder has to be fresh.
        std::filesystem::copy_file(bundle, file);
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        // Looks in three places: the schedule comes from the member, other paths from the event's
        // bundle, and what that lacks from the built-in resources. The member is read at each
        // call, so it may be filled after the reader is set.
        world.content.SetReader([this,
                                 own = engine::Content::From(engine::Bundle::Open(bundle)),
                                 builtIn = engine::Content::From(engine::Bundle::Open(
                                     BUILD_FOLDER "/content/resources.bundle"))](const std::string& path) {
            const auto file = path == kSchedule ? std::optional(schedule) : own(path);
            return file ? file : builtIn(path);
        });

        ActivityData event;
        event.ID = 1;
        event.Type = ActivityType::CollectCard;
        // The event has begun 10 seconds before kNow and ends 3600 after it, so playing 3700
        // seconds is enough to end it.
        event.StartDate = kNow - 10;
        event.EndDate = kNow + 3600;
        event.BundleName = "collectcard1";
        event.Prefab = "StoreExtra";
        event.Param = "Ground";
        schedule = TableOf<ActivityData>({event});

        RewardsManager::Instance().ActivitySpecialReward.Add(
            &listener, [this](const RewardNode& reward) { cards.push_back(reward.RewardParam); });
        // The order matters: the time tells which events are running, the configuration supplies
        // their rows, and the controller comes last, once the download is known to be there.
        AskTheServerForTheTime();
        ActivityConfig::Instance().Init();
        ActivityManager::Instance().Init();
        WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
        CollectCardActivityController::Instance().Init(); // as at a start with all downloads there
    }

    static IAPData StartPurchase(const char* product) {
        IAPData purchase;
        purchase.LocalItemId = product;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    // Answers with what the tip says of it.
    static std::string Pay(const IAPData& purchase) {
        // Old entries are cleared first, so the first grid can only come from this payment. An
        // empty answer means that the payment brought no extra reward.
        StoreTipsExtraGridContainer& tip = StoreTipsExtraGridContainer::Instance();
        tip.ClearGrids();
        const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        TovrelEventManager::instance().Raise(PaySuccessEvent{row, 0, &purchase});
        TovrelEventManager::instance().Raise(BuySuccessEvent{row, &purchase});
        return tip.Grids().empty() ? "" : tip.Grids()[0]->GetNode().Find("Reward")->Get<engine::Text>()->text;
    }

    std::string schedule;
    engine::Object listener;
    std::vector<std::string> cards;
    StoreExtraManager& store = StoreExtraManager::Instance();
};

TEST_F(CardsWithPackages, AreShownInTheStoreAndGivenAsShown) {
    ASSERT_EQ(store.GetActivityExtraRewardNodes("4").size(), 1u) << "one panel for both rows";
    engine::Node& panel = *store.GetActivityExtraRewardNodes("4")[0];
    EXPECT_EQ(panel.Find("Min")->Get<engine::Text>()->text, "Min 1 of");
    // Star 2 is lit and star 3 is not, so the panel promises two stars.
    EXPECT_TRUE(panel.Find("Stars/Star2")->IsActiveSelf());
    EXPECT_FALSE(panel.Find("Stars/Star3")->IsActiveSelf());
    EXPECT_TRUE(store.GetStoreBackGroundInTurns());

    EXPECT_EQ(Pay(StartPurchase("1")), "") << "which brings no cards";
    EXPECT_EQ(Pay(StartPurchase("4")), "+2");
    // The two cards match the "+2" of the tip, and none came from package 1.
    EXPECT_EQ(cards, (std::vector<std::string>{"35", "46"}));

    // Announced while the event runs but paid after its end. It still brings its card, whereas
    // package 4, announced after the end, brings none.
    const IAPData late = StartPurchase("2");
    Play(3700, 10);
    EXPECT_TRUE(store.GetActivityExtraRewardNodes("4").empty());
    EXPECT_FALSE(store.GetStoreBackGroundInTurns());
    EXPECT_EQ(Pay(StartPurchase("4")), "") << "the event is over";
    EXPECT_EQ(Pay(late), "+1") << "but this was bought before";
    EXPECT_EQ(cards.back(), "13");
}

} // namespace
