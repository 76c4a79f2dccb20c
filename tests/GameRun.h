#pragma once
#include "assets/AssetManager.h"
#include "assets/LiveUpdateManager.h"
#include "config/ConfigManager.h"
#include "core/features/JackpotManagerNew.h"
#include "framework/RoutineUtil.h"
#include "framework/TimeService.h"
#include "machine/MachineController.h"
#include "machine/presentation/JackpotSelectBehaviour.h"
#include "tests/TestGame.h"
#include "tests/machine/BonusHands.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

#include <stdexcept>
#include <string>

inline MachineController& Machine() {
    return MachineController::Instance();
}

// The records of a rich player, who knows the machine and bets 10'000. The next spins there are those of the
// seed.
inline void SaveRichPlayer(
    const std::string& folder,
    const std::string& machine,
    std::uint32_t seed,
    std::uint64_t credits = 5'000'000) {
    TestGame game;
    game.world.application.contentFolder = BUILD_FOLDER "/content";
    game.world.application.dataFolder = folder;
    AssetManager::Instance().OpenSources();
    UserMachineData::Instance().MachineSeed(machine) = seed;
    UserBasicData::Instance().IsFirstSpin = false;
    UserBasicData::Instance().SetUserLevelData({100, 0}, /*save=*/false);
    CreditsManager::Instance().SetCredits(credits);
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.FirstPlayMacthineDic->emplace(machine, machine);
    device.BetNumber = 10'000;
    device.Save();
}

// The game, from its start to the moment at which it ends, wherever it is. What is in the player's folder
// then is all that the next one knows.
class GameRun {
public:
    // Whoever prepares the world may change the content.
    explicit GameRun(const std::string& folder, void (*prepare)(engine::World&) = nullptr) {
        static std::uint32_t number = 0;
        engine::World& world = _game.world;
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.dataFolder = folder;
        world.clock.SetUtc(1'800'000'000'000 + ++number * 60'000);
        LiveUpdateManager::Instance().Init();
        AssetManager::Instance().OpenSources();
        if (prepare)
            prepare(world);
        ConfigManager::Init();
        RoutineUtil::Init();
        TimeService::Instance().Init();
        RandomUtility::SeedAllOthers(number); // which no round may depend on
        world.scenes.Open(ScenesController::StartLoadingSceneName);
        const ScenesController& scenes = ScenesController::Instance();
        PlayUntil([&] {
            return (scenes.IsInMainMapScene() || scenes.IsInGameScene()) && !scenes.IsAsyncLoading();
        });
    }

    void Enter(const std::string& machine) {
        Machine().SetMachineName(machine);
        bool hasEntered = false;
        ScenesController::Instance().EnterGameScene([&] { hasEntered = true; });
        PlayUntil([&] { return hasEntered; });
        PlayFrame();
        UIManager::Instance().ClosePopup<JackpotSelectBehaviour>("Game/JackpotSelect"); // keeps the bet
    }
    void EnterLobby() {
        bool hasEntered = false;
        ScenesController::Instance().EnterMainMapScene([&] { hasEntered = true; });
        PlayUntil([&] { return hasEntered; });
    }
    void PlayRound() {
        Machine().SpinButtonDown();
        EndRound();
    }
    void EndRound() {
        PlayUntil([] { return Machine().State == MachineState::Idle; });
    }
    void PlayFrame() {
        // What jackpots hold depends on the moment. Here it is always the same.
        if (Machine().IsPlaying() &&
            JackpotManagerNew::Instance().GetJackpotTypeByMachine(Machine().Name()) != JackpotType::None)
            JackpotManagerNew::Instance().Init();
        _hands.Play(_game.world);
        _game.world.Frame(1 / 30.0);
    }
    void PlayFrames(int count) {
        for (; count > 0; --count)
            PlayFrame();
    }
    // Else it is killed.
    void Close() { _game.world.application.onQuit.Raise(); }
    void PressBackKey() { _game.world.input.Back(); }

private:
    template <class Condition>
    void PlayUntil(const Condition& isOver) {
        for (int frame = 0; !isOver(); ++frame) {
            if (frame > 30 * 3600)
                throw std::runtime_error("stuck in " + std::string(engine::NameOf(Machine().State)));
            PlayFrame();
        }
    }

    TestGame _game;
    BonusHands _hands;
};
