#include "activities/rules/ActivityManager.h"
#include "activities/windows/ActivityWindowManager.h"
#include "engine/core/Bundle.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "events/AccountEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "shell/tester/OpenView.h"
#include "tests/GameRun.h"
#include "tests/TestServer.h"
#include "tools/simulate/PlayerTrials.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/SimpleTipView.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

using namespace engine;

namespace {

bool IsTemplate(const std::string& file) {
    return file.ends_with(Template::kExtension) && !file.ends_with(".anim.json") &&
        !file.starts_with("Images/");
}

// It only tells the time. What was asked for when the game started fails at any time.
bool IsOfServer(const std::string& line) {
    return line.starts_with("GetServerSystemTime") || line.find("was not downloaded") != line.npos;
}

// Paths of the templates in a bundle that are windows or tips.
std::vector<std::string> FindWindows(const Bundle& bundle) {
    std::vector<std::string> windows;
    for (const std::string& file : bundle.Names()) {
        if (!IsTemplate(file))
            continue;
        const auto view = World::Current().content.Load<Template>(file);
        if (view && (view->Root().Get<PopUpControler>() || view->Root().Get<SimpleTipView>()))
            windows.push_back(file.substr(0, file.size() - std::string_view(Template::kExtension).size()));
    }
    return windows;
}

struct AllViews : testing::Test {
    AllViews() {
        std::filesystem::remove_all(folder);
        run.emplace(folder);
        server.Connect(World::Current());
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }); // some windows need it
        SetLogSink([this](LogLevel level, const std::string& line) {
            if (level != LogLevel::Info && !IsOfServer(line))
                warnings += line + '\n';
        });
    }
    ~AllViews() override { SetLogSink(nullptr); }

    void OpenAndClose(const std::string& path, bool isForced) {
        WindowManager& windows = WindowManager::Instance();
        windows.ClearAllWindows();
        const Ref<Node> view = OpenView(path);
        run->PlayFrames(30);
        EXPECT_TRUE(view && view->IsActive());
        if (isForced)
            windows.ClearAllWindows();
        if (SimpleTipView* tip = view ? view->Get<SimpleTipView>() : nullptr)
            tip->Close();
        else if (view && view->IsActive())
            view->Get<PopUpControler>()->Close();
        run->PlayFrames(30);
        EXPECT_FALSE(view && view->IsActive());
    }

    void OpenAndCloseAll(const Bundle& bundle, bool areOfMachines) {
        for (const std::string& path : FindWindows(bundle)) {
            const bool closesAtOnce = path == "CardSys/CardSysSummary" || // without new cards
                path.starts_with("Map/ClubSystem/"); // since the game is ahead of the server's time
            if (path.starts_with("Game/") != areOfMachines || closesAtOnce)
                continue;
            SCOPED_TRACE(path);
            OpenAndClose(path, /*isForced=*/false);
            OpenAndClose(path, /*isForced=*/true);
            EXPECT_EQ(std::exchange(warnings, ""), "");
            ++count;
        }
    }

    const std::string folder = testing::TempDir() + "views";
    const TestServer server;
    std::optional<GameRun> run;
    std::string warnings;
    int count = 0;
};

// Without it its windows close at once. No other stays open.
void OpenEvent(
    ActivityType type, const std::string& bundle, ActivityData event = {}, int seconds = 7 * 86'400) {
    TovrelEventManager::instance().Raise(UserDataLoadEvent());
    event.Type = type;
    event.BundleName = bundle;
    event.StartDate = NetworkTimeHelper::Instance().GetNowTimeStampLong();
    event.EndDate = event.StartDate + seconds;
    PlayerTrials::Download(bundle);
    ActivityManager::Instance().OpenActivity(event);
}

TEST_F(AllViews, OfWindowsAndTipsOpenAndClose) {
    OpenAndCloseAll(*Bundle::Open(BUILD_FOLDER "/content/resources.bundle"), /*areOfMachines=*/true);
    run->EnterLobby();
    OpenEvent(ActivityType::CardSeason, "cardseason1");
    OpenAndCloseAll(*Bundle::Open(BUILD_FOLDER "/content/resources.bundle"), /*areOfMachines=*/false);
    EXPECT_GT(count, 5);
    for (const auto& event :
         std::filesystem::directory_iterator(BUILD_FOLDER "/content/server/events/Android")) {
        const auto bundle = Bundle::Open(event.path());
        AssetManager::Instance().AddBundle(bundle);
        if (event.path().filename() == "bingo1")
            OpenEvent(ActivityType::NewBingo, "bingo1");
        if (event.path().filename() == "snakes1")
            OpenEvent(ActivityType::NewSnakeLadder, "snakes1");
        OpenAndCloseAll(*bundle, /*areOfMachines=*/false);
        AssetManager::Instance().RemoveBundle(bundle);
    }
}

// Players download the schedule before the bundles with its views.
TEST_F(AllViews, ThatTheScheduleMixesUpStayAway) {
    run->EnterLobby();
    ActivityData event;
    event.Prefab = event.PopWindow = "Billboard";
    event.Billboard = event.CloseWindow = "StoreExtra";
    event.Param = "Ground";
    OpenEvent(ActivityType::CollectCard, "collectcard1", event, /*seconds=*/1);
    ActivityWindowManager::Instance().TryShow();
    run->PlayFrames(60);
    TovrelEventManager::instance().Raise(UserDataLoadEvent()); // closes it
    run->PlayFrames(1);
    const auto refusal = [](const std::string& view, const std::string& expected) {
        return "the schedule names Activities/collectcard1/" + view + ", which is no " + expected + "\n";
    };
    EXPECT_EQ(
        std::exchange(warnings, ""),
        refusal("StoreExtra", "BillBoardBase") + refusal("Billboard", "CollectCardStoreExtra") +
            refusal("Billboard", "PopUpControler") + refusal("StoreExtra", "PopUpControler"));
    for (const char* view : {"Billboard", "StoreExtra"})
        EXPECT_FALSE(UIUtility::FindObj(view)) << view;

    ActivityData bingo;
    bingo.PopWindow = "Active_PrimaryView"; // opens from its icon
    OpenEvent(ActivityType::NewBingo, "bingo1", bingo);
    ActivityWindowManager::Instance().TryShow();
    run->PlayFrames(60);
    EXPECT_EQ(warnings, "Active_PrimaryView can't announce an event; it stays away\n");
}

} // namespace
