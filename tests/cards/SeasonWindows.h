/*
 * Brings a game to the point where a season of cards is open on the main map, and gives tests the
 * means to act and look like a player. The constructor writes the season's bundle and the table of
 * events to where downloads lie, starts the configuration and the activities, and raises the
 * events of a login. Only then does it fetch the open season and start the window controller. The
 * helpers work on node paths and on the status that the simulated world reports.
 */
#pragma once
#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "assets/AssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "config/ActivityConfig.h"
#include "engine/core/Files.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "framework/UIUtility.h"
#include "tests/OnlineGame.h"
#include "tests/PopViews.h"
#include "tests/TestContent.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

// The season of cards that players get, and its windows.
struct SeasonWindows : testing::Test, OnlineGame {
    static constexpr std::int64_t kNow = 1'800'000'000, kDay = 24 * 3600;

    // With fewer groups it is a smaller season. Other events may run beside it.
    explicit SeasonWindows(int groups = 8, std::vector<ActivityData> events = {}) {
        ActivityData event;
        event.ID = 1;
        event.Type = ActivityType::CardSeason;
        event.StartDate = kNow;
        // Multiplied before it is divided, so the half day survives integer arithmetic: 432,000 /
        // 2 = 216,000 seconds.
        event.EndDate = kNow + 5 * kDay / 2;
        event.BundleName = "cardseason1";
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        // As earlier downloads.
        for (const ActivityData& other : events)
            PlayerTrials::Download(other.BundleName);
        // Added only after the loop above, since the season's own bundle isn't downloaded but
        // packed below, with the wanted number of groups.
        events.insert(events.begin(), event);
        const std::filesystem::path bundle = ActivityAssetManager::GetActivityAssetFilePath("cardseason1");
        std::filesystem::create_directories(bundle.parent_path());
        engine::ReplaceFile(bundle, PackSeason(groups));
        engine::ReplaceFile(
            bundle.parent_path() / "new_activitysetting",
            engine::Bundle::Pack({{"Excels/Activities/ActivitiesSetting_Activity.tsv", TableOf(events)}}));
        AskTheServerForTheTime();
        *UserBasicData::Instance().UDID = "1"; // or he logs in, and his data close all events
        UserDeviceLocalData::Instance().GetCurrSocialAppID = "guest";
        BringPopViews(world);
        world.scenes.Open("Splash"); // where no other window opens
        ActivityConfig::Instance().Init();
        ActivityManager::Instance().Init();
        // The table of events has to be there before the login events are raised.
        WaitFor([] { return ActivityAssetManager::Instance().IsSettingDownloaded(); });
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        TovrelEventManager::instance().Raise(EnterMainMapSceneEvent());
        season = ActivityManager::Opened<CardSeasonActivity>();
        controller.Init();
    }

    static std::string PackSeason(int groups) {
        const auto season = engine::Bundle::Open(BUILD_FOLDER "/content/server/events/Android/cardseason1");
        std::map<std::string, std::string> assets;
        for (const std::string& name : season->Names()) {
            // A reference into the map, so cutting the text below changes what is packed.
            std::string& text = assets[name] = *season->Read(name);
            if (name.ends_with("ZvsCardGroup.tsv"))
                text = FirstLines(text, 1 + groups);
            else if (name.ends_with("ZvsCard.tsv"))
                text = FirstLines(text, 1 + 9 * groups);
        }
        return engine::Bundle::Pack(assets);
    }
    // Cuts after the newline that closes the last wanted line: two lines of "a\nb\nc\n" give
    // "a\nb\n". PackSeason counts the heading as a line and nine cards to a group, so three groups
    // keep 4 lines of groups and 28 of cards.
    static std::string FirstLines(const std::string& text, int count) {
        std::size_t end = 0;
        for (; count > 0 && end < text.size(); --count)
            end = text.find('\n', end) + 1;
        return text.substr(0, end);
    }

    // Only changes the season's record. No time passes, and a test that wants to see the cards
    // asks for the summary itself.
    void AddCards(const std::vector<int>& ids) {
        std::vector<const ZvsCardData*> cards;
        for (const int id : ids)
            cards.push_back(CardSysConfig::Instance().GetCardDataById(id));
        season->AddCards(cards, /*add=*/true);
    }
    bool IsOpen(const std::string& window) const { return world.status.Is("window", window); }
    // As a player: what can't be touched is no answer.
    void Press(const std::string& path) {
        // A failed assertion leaves this function only; the calling test goes on. Whether another
        // window covers the button isn't checked.
        const engine::Node* node = UIUtility::FindObj(path);
        ASSERT_TRUE(node && node->IsActive()) << path;
        auto* button = node->Get<engine::Button>();
        ASSERT_TRUE(button->interactable) << path;
        button->Click();
        Play(0.5);
    }
    // A missing node and an inactive one give the same answer.
    static bool IsShown(const std::string& path) {
        const engine::Node* node = UIUtility::FindObj(path);
        return node && node->IsActive();
    }
    // For a missing node the answer names the path, so a failed comparison tells what was sought.
    static std::string TextOf(const std::string& path) {
        const engine::Node* node = UIUtility::FindObj(path);
        return node ? node->Get<engine::Text>()->text : "no " + path;
    }

    CardSysSeasonActivityController& controller = CardSysSeasonActivityController::Instance();
    // Becomes false when its activity is gone. After user data are loaded again, a test has to
    // fetch the season anew.
    engine::Ref<CardSeasonActivity> season;
};
