/*
 * Checks the way from one scene to another: which events are raised and in what order, when the
 * player's data is saved, and what decides whether a change happens at all. Scenes are empty
 * templates held in memory, so nothing but the controller's own steps takes place. A change starts
 * at once inside the call and is then finished frame by frame, which is why the tests play frames
 * before they look at the result.
 */
#include "ui/scenes/ScenesController.h"

#include "engine/core/Files.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "machine/MachineController.h"
#include "shell/windows/BackButtonManager.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <typeindex>

namespace {

struct SceneChanges : testing::Test, TestGame {
    // Listens to each of the given events and keeps their types in one list, which shows the order
    // across different events.
    template <class... Events>
    struct Log : engine::Object {
        Log() { (TovrelEventManager::instance().AddListener(this, &Log::Add<Events>), ...); }
        template <class Event>
        void Add(const Event&) {
            events.push_back(typeid(Event));
        }
        std::vector<std::type_index> events;
    };

    // Called by the initialiser of scenes below, so files has to be declared before that member.
    // The reader is set before the scene is opened, as the scene is read through it.
    ScenesController& Begin() {
        world.content.SetReader(ReadFrom(files));
        world.scenes.Open("Game");
        world.Frame(0);
        return ScenesController::Instance();
    }

    std::map<std::string, std::string> files{
        {"Scenes/Game.json", "{}"},
        {"Scenes/MainMapNew.json", "{}"},
        {"Excels/schema.txt", *engine::ReadFile(SOURCE_FOLDER "/content/schema.txt")}};
    ScenesController& scenes = Begin();
};

TEST_F(SceneChanges, TellEachStageInItsOrderAndSaveAtTheEnd) {
    const Log<
        StartLoadSceneEvent,
        EnterMainMapSceneEvent,
        SaveUserDataToServerEvent,
        LoadSceneFinishedEvent,
        AfterFinishedSceneEvent,
        EndFinishedSceneEvent>
        log;
    // An open window that does nothing. The scene change has to take it off the list of open
    // windows at once.
    WindowInfo window;
    window.Open = window.ForceToCloseImmediately = [] {};
    WindowManager::Instance().ApplyToOpen(window);
    const auto isSaved = [this] { return exists(dataFolder / UserBasicData::Name); };

    std::size_t eventsBefore = 0;
    // The callback runs after the sixth and last event but before the data is on disk, so what it
    // changes can still be saved.
    scenes.EnterMainMapScene([&] {
        eventsBefore = log.events.size();
        EXPECT_FALSE(isSaved());
    });
    EXPECT_EQ(log.events.size(), 3u) << "at once";
    EXPECT_FALSE(WindowManager::Instance().IsThereOpeningWindow());
    EXPECT_TRUE(scenes.IsAsyncLoading());
    // A request during loading is dropped, and the game still ends up in the main map.
    scenes.EnterGameScene(); // too late
    while (scenes.IsAsyncLoading()) {
        // The new scene counts as entered from the fourth event on, the one for the finished
        // loading, and not before.
        EXPECT_EQ(scenes.IsInMainMapScene(), log.events.size() > 3);
        world.Frame(1 / 60.0);
    }
    EXPECT_EQ(eventsBefore, 6u);
    EXPECT_EQ(
        log.events,
        (std::vector<std::type_index>{
            typeid(StartLoadSceneEvent),
            typeid(EnterMainMapSceneEvent),
            typeid(SaveUserDataToServerEvent),
            typeid(LoadSceneFinishedEvent),
            typeid(AfterFinishedSceneEvent),
            typeid(EndFinishedSceneEvent)}));
    EXPECT_TRUE(isSaved());
    EXPECT_EQ(scenes.PreviousSceneName(), ScenesController::GameSceneName);
}

TEST_F(SceneChanges, LeadNewPlayersToTheMachineOfTheSettings) {
    for (const std::string machine : {"", "M56"}) {
        files["Excels/Game/GameSetting_MapSetting.tsv"] = "Key\tVal\nNewPlayerEnterMachine\t" + machine;
        // Drops the settings read for the previous machine. The controller is fetched anew after
        // it, as the fixture's reference belongs to the time before the reset.
        Singletons::Reset();
        world.content.SetReader(ReadFrom(files));
        const Heard<EnterGameSceneEvent> asked;
        ScenesController::Instance().StartLoadingEnterGameScene();
        Play(1);
        EXPECT_EQ(asked.events.size(), 1u);
        // The event is raised in both cases, but with no machine named in the settings the game
        // scene is not entered.
        EXPECT_EQ(ScenesController::Instance().IsInGameScene(), !machine.empty());
        EXPECT_EQ(MachineController::Instance().Name(), machine);
    }
}

TEST_F(SceneChanges, FollowTheBackKeyOnceTheRoundIsOver) {
    BackButtonManager::Instance().Init();
    // The state is set by hand, so no machine has to be loaded to have a round running.
    MachineController::Instance().State = MachineState::Spinning;
    world.input.Back();
    Play(1);
    EXPECT_TRUE(scenes.IsInGameScene());
    MachineController::Instance().State = MachineState::Idle;
    world.input.Back();
    Play(1);
    EXPECT_TRUE(scenes.IsInMainMapScene());
}

} // namespace
