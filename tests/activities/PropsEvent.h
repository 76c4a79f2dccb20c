/*
 * Opens an event with props for tests of its rules, with no windows, from the content of the
 * build. The constructor installs the bundle, changes its config if asked to, and opens the event.
 * After that Spin reports rounds to whoever follows them, Buy and Pay are the two halves of a
 * purchase, and OpenNextRun moves the same row on to a later run.
 */
#pragma once
#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "tables/RewardsData.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

// The bundle of an event with props, with other values in its text "BasicConfig".
inline std::string ChangeConfig(const std::string& bundle, const engine::Json& changes) {
    const auto content = engine::Bundle::Open(BUILD_FOLDER "/content/server/events/Android/" + bundle);
    std::map<std::string, std::string> assets;
    for (const std::string& name : content->Names()) {
        // A reference into the map, so the config below is changed in place while other assets are
        // packed again as they were read.
        std::string& asset = assets[name] = content->Read(name).value();
        if (!name.ends_with("BasicConfig.txt"))
            continue;
        engine::Json json = engine::Json::parse(asset);
        // A merge patch: keys that the changes don't name keep their values, and a null removes a
        // key.
        json["basic_config"].merge_patch(changes);
        asset = json.dump();
    }
    return engine::Bundle::Pack(assets);
}

// The only reward there is: two balls or dice, for whichever event is open.
constexpr int kDiceReward = 1;
inline void MakeDiceTheOnlyReward() {
    // Both rows get the same Id, so one reward stands for balls and dice alike, and tests needn't
    // know which event they have.
    std::vector<RewardsData> rewards(2);
    rewards[0].RewardType = RewardType::BingoBall;
    rewards[1].RewardType = RewardType::SnakeLadderDice;
    for (RewardsData& reward : rewards) {
        reward.Id = kDiceReward;
        reward.RewardValue = 2;
    }
    AssetManager::Instance().AddBundle(engine::Bundle::Open(
        "rewards", engine::Bundle::Pack({{"Excels/Game/GameSetting_Rewards.tsv", TableOf(rewards)}})));
}

// An open event with props, by the rules alone: with its real texts, or with other values and rewards.
template <class Activity>
struct PropsEvent : TestGame {
    static constexpr std::int64_t kDay = 86'400, kRun = 7 * kDay; // seconds

    PropsEvent(ActivityType type, const std::string& bundle, const engine::Json& changes = nullptr) {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        machine.emplace("M1", UserMachineData::Instance());
        PlayerTrials::Download(bundle);
        // The changed bundle takes the place of the downloaded one, so this has to come after
        // Download and before Open.
        if (!changes.is_null()) {
            engine::ReplaceFile(
                ActivityAssetManager::GetActivityAssetFilePath(bundle), ChangeConfig(bundle, changes));
            MakeDiceTheOnlyReward();
        }
        UserBasicData::Instance().SetUserLevelData({20, 0}, /*save=*/true);
        row.ID = 1;
        row.Type = type;
        row.BundleName = bundle;
        row.ActivityValue = "10";
        row.StartDate = NetworkTimeHelper::Instance().GetNowTimeStampLong();
        row.EndDate = row.StartDate + kRun;
        Open();
    }
    void Open() { // as the game does when it starts
        ActivityManager::Instance().OpenActivity(row);
        // Has to be fetched again after each opening, or it would still refer to the event of an
        // earlier run.
        event = ActivityManager::Opened<Activity>();
    }
    void OpenNextRun() {
        // Two weeks in steps of an hour. The run ends halfway, so there is a week without the
        // event before the next one begins.
        Play(2 * kRun, 3600);
        row.StartDate += 2 * kRun;
        row.EndDate += 2 * kRun;
        Open();
    }
    void Spin(int times, std::uint64_t bet = 10'000, int betIndex = 4) {
        // One result serves for all rounds. No reels turn and no bet is taken here: the rounds are
        // only announced, with a win of 0.
        const CoreSpinResult result(SpinResultType::Win, *machine, machine->MakeSpinInput(bet));
        for (int i = 0; i < times; ++i)
            spinFollowers.bookRound.Raise({machine->Name(), bet, 0, WinType::None, result, betIndex});
    }
    // The pointer leads into this struct, so it may not be used after the game is gone.
    void EnterMachine() { PlayedMachine::Instance().Core = &*machine; }
    std::uint64_t Credits() const { return CreditsManager::Instance().Credits(); }

    // A purchase as it begins, and its payment.
    IAPData Buy(PropType type) const {
        IAPData purchase;
        // The offer of this moment decides on the product. Later payments or days may change the
        // offer, but not this purchase.
        purchase.LocalItemId = event->GetCurrentPropData(type)->iap->ID;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    static void Pay(const IAPData& purchase) {
        // The product has to be in the catalog and to have a grant, as both are used unasked.
        const IAPCatalogData* product = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        FindPurchaseGrant(*product)->TryGrant(*product, purchase);
    }

    ActivityData row;
    engine::Ref<Activity> event;
    // Optional, because it can only be made once the sources of the content are open.
    std::optional<CoreMachine> machine;
};
