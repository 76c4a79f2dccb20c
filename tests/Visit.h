#pragma once
#include "assets/AssetManager.h"
#include "core/spin/CoreMachine.h"
#include "framework/LogUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "sdk/PaymentProvider.h"
#include "shell/PressSpot.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/StoreManager.h"
#include "tests/LongRun.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "tests/machine/BonusHands.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <nlohmann/json.hpp>

constexpr std::int64_t kDay = 24 * 3600;

// What has opened, and what the player had just done.
struct Opening {
    int visit = 0;
    std::int64_t time = 0; // seconds since 1970
    std::string window, reason;
    std::int64_t offerEnd = 0; // until when the one-time offer can be bought

    std::int64_t Day() const { return time / kDay; }
};

// From the start of the game until the player leaves, in frames of a second.
class Visit : public TestGame {
public:
    // Without a bit for each feature that is known, guides lead to the others.
    Visit(
        const std::string& folder,
        const std::string& server,
        std::int64_t time,
        std::uint64_t knownFeatures = ~std::uint64_t{0}) {
        LogUtility::isOn = getenv("LOG"); // it would be the longest log of all
        RandomUtility::SeedAllOthers(static_cast<std::uint32_t>(TimesOr("SEED", 0)));
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.dataFolder = folder;
        world.application.serverUrl = server;
        world.application.isOnline = true;
        world.preferences.Open(folder + "/preferences.json");
        world.clock.SetUtc(time * 1000);
        AssetManager::Instance().OpenSources();
        *UserBasicData::Instance().IsFirstSpin = false; // or it would lead into a machine
        UserDeviceLocalData::Instance().IsFirstEnterGame = false;
        UserDeviceLocalData::Instance().GuidedSystem = knownFeatures;
        world.scenes.Open(ScenesController::StartLoadingSceneName);
        while (!ScenesController::Instance().IsInMainMapScene())
            PlayFrame();
        Note("came to the lobby");
    }
    ~Visit() { LogUtility::isOn = true; } // for the next test

    void Buy(const std::string& product = "3") { // a package of credits
        StoreManager::Instance().InitiatePurchase(product);
        while (!PaymentProvider::Instance().CurrentQuestion())
            PlayFrame();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        paymentTime = world.clock.Utc() / 1000;
        Note("paid");
    }
    void EnterMachine() {
        MachineController& machine = MachineController::Instance();
        machine.SetMachineName("M56");
        ScenesController::Instance().EnterGameScene();
        while (!machine.IsPlaying() || machine.State != MachineState::Idle)
            PlayFrame();
        machine.GameData().SetBetNumber(kBet);
        Note("entered a machine");
    }
    void Spin() {
        MachineController::Instance().SpinButtonDown();
        Note("played");
    }
    void WinBig() {
        MachineController::Instance().CoreMachine()->SetSeed(kGreatWin);
        MachineController::Instance().SpinButtonDown();
        Note("won a lot");
    }
    void LoseAll() {
        CreditsManager::Instance().SetCredits(1);
        Note("lost nearly all");
        MachineController::Instance().SpinButtonDown();
        Note("ran out of credits");
    }
    void GoToLobby() {
        bool isThere = false;
        ScenesController::Instance().EnterMainMapScene([&] { isThere = true; });
        while (!isThere)
            PlayFrame();
        Note("came home from a machine");
    }

    void Stay(int seconds) {
        for (const std::int64_t end = world.clock.Utc() + 1000 * std::int64_t{seconds};
             world.clock.Utc() < end;)
            Note("stayed");
    }

    std::vector<Opening> openings;
    std::int64_t paymentTime = std::numeric_limits<std::int64_t>::max();

    // Closes whatever opens, until nothing has for some time.
    void Note(const std::string& whatHeDid) {
        std::string reason = whatHeDid;
        _seconds = 0;
        for (int quiet = 0; quiet < kPatience; ++quiet) {
            PlayFrame();
            const auto state = nlohmann::json::parse(world.status.ToJson());
            std::vector<std::string> shown = state.value("tips", std::vector<std::string>());
            if (const std::string window = state.value("window", ""); !window.empty())
                shown.push_back(window);
            for (const std::string& window : shown) {
                if (std::ranges::find(_shown, window) != _shown.end())
                    continue;
                openings.push_back(
                    {.time = world.clock.Utc() / 1000,
                     .window = window,
                     .reason = reason,
                     .offerEnd = static_cast<std::int64_t>(OneTimeOfferManager::Instance().EndShowTime())});
                reason = whatHeDid + " and closed " + window;
            }
            _shown = shown;
            const MachineController& machine = MachineController::Instance();
            if (!shown.empty() || (machine.IsPlaying() && machine.State != MachineState::Idle))
                quiet = 0;
            if (!shown.empty())
                Close();
            else if (machine.View() && machine.View()->Effect().IsShowingSpecialWinEffect()) {
                world.input.Press({0, 0});
                PlayFrame();
                world.input.Release({0, 0});
            }
        }
    }

    // False if it can't be pressed, or not yet.
    bool Press(const char* button) {
        try {
            const PressSpot spot = FindPressSpot(button, PressKind::Tap);
            Touch(spot.node->ToWorld().Apply(spot.place));
            return true;
        } catch (const std::runtime_error&) {
            return false;
        }
    }
    void PlayFrame() {
        if (!world.web.IsBusy() && ++_seconds > kLongest)
            throw std::runtime_error("stuck: " + world.status.ToJson());
        _hands.Play(world);
        PlayOnline(1);
        afterFrame.Raise();
    }
    void Close() { // the window on top
        if (world.status.Is("window", "StoreDailyBonusGuidancePopWindow") && Press("Buy"))
            return; // the gift is worth the way
        for (const char* button :
             {"GuideClick",
              "Next",
              "HourBonusWheel/Panel/Spin",
              "Sure",
              "Collect",
              "Leave",
              "Close",
              "Exit",
              "Ok"}) {
            if (Press(button))
                return;
        }
        world.input.Back();
    }
    engine::Event<> afterFrame;

private:
    // In M56.
    static constexpr std::uint64_t kBet = 50'000;             // or what the level allows
    static constexpr std::uint32_t kGreatWin = 1'350'069'555; // the seed of a round that pays it 64 times

    static constexpr int kPatience = 5;   // seconds without anything new
    static constexpr int kLongest = 3600; // of one thing that he does

    void Touch(engine::Vec2 place) {
        world.input.Press(place);
        world.input.Release(place);
    }

    std::vector<std::string> _shown; // just now
    int _seconds = 0;
    BonusHands _hands;
};
