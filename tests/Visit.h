#pragma once
#include "ads/rules/ADSShowManager.h"
#include "assets/AssetManager.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "core/spin/CoreMachine.h"
#include "events/AdEvents.h"
#include "framework/LogUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "sdk/PaymentProvider.h"
#include "sdk/ads/AdMediation.h"
#include "shell/PressSpot.h"
#include "social/mail/MailActions.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "store/StoreController.h"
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
#include "userdata/UserMachineData.h"

#include <nlohmann/json.hpp>

constexpr std::int64_t kDay = 24 * 3600;
constexpr std::int64_t kFirstDay = 1'797'724'800; // of the schedule, a Sunday in seconds since 1970

// An ad, and what its rules went by.
struct ShownAd {
    AdMoment moment;
    AdStrategyData strategy;
    float paid; // dollars
    DateTime registration;
};

// What has opened, and what the player had just done.
struct Opening {
    int visit = 0;
    std::int64_t time = 0; // seconds since 1970
    std::string window, reason;
    std::int64_t offerEnd = 0;   // until when the one-time offer can be bought
    std::optional<ShownAd> ad{}; // instead of a window

    std::int64_t Day() const { return time / kDay; }
};

// After what the player might see ads.
constexpr struct {
    std::string_view deed;
    AdMoment moment;
} kAdMoments[] = {
    {"came to the lobby", AdMoment::RewardGrowing},
    {"read the mail", AdMoment::RewardAdMail},
    {"won a lot", AdMoment::RewardBigWin},
    {"ran out of credits", AdMoment::RewardGrowing},
    {"ran out of credits", AdMoment::InterstitialOutOfCredits},
    {"closed the store", AdMoment::InterstitialCloseStore},
    {"came home from a machine", AdMoment::InterstitialExitMachine},
};

// From the start of the game until the player leaves, in frames of a second.
class Visit : public TestGame {
public:
    // Without a bit for each feature that is known, guides lead to the others. Without any number he knows
    // what the game has shown him, and his first visit begins in a machine.
    Visit(
        const std::string& folder,
        const std::string& server,
        std::int64_t time,
        std::optional<std::uint64_t> knownFeatures = ~std::uint64_t{0},
        int secondsForAds = 0)
        : _secondsForAds(secondsForAds) {
        LogUtility::isOn = getenv("LOG"); // it would be the longest log of all
        RandomUtility::SeedAllOthers(static_cast<std::uint32_t>(TimesOr("SEED", 0)));
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.dataFolder = folder;
        world.application.serverUrl = server;
        world.application.isOnline = true;
        world.preferences.Open(folder + "/preferences.json");
        world.clock.SetUtc(time * 1000);
        AssetManager::Instance().OpenSources();
        if (knownFeatures) {
            *UserBasicData::Instance().IsFirstSpin = false; // or it would lead into a machine
            UserDeviceLocalData::Instance().IsFirstEnterGame = false;
            UserDeviceLocalData::Instance().GuidedSystem = *knownFeatures;
        }
        world.scenes.Open(ScenesController::StartLoadingSceneName);
        while (!ScenesController::Instance().IsInMainMapScene() && !MachineController::Instance().IsPlaying())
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
    void EnterMachine(const std::string& name = "M56", std::uint64_t bet = kBet) { // 0: the game's
        MachineController& machine = MachineController::Instance();
        machine.SetMachineName(name);
        ScenesController::Instance().EnterGameScene();
        while (!machine.IsPlaying() || machine.State != MachineState::Idle)
            PlayFrame();
        if (bet > 0)
            machine.GameData().SetBetNumber(bet);
        Note("entered a machine");
    }
    void Spin() {
        MachineController::Instance().SpinButtonDown();
        Note("played");
    }
    void WinBig() {
        MachineController::Instance().GameData().SetBetNumber(kSmallBet);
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
    void GoToLobby() { // by the button, which has windows and ads of its own
        if (!Press("Top/Back"))
            throw std::runtime_error("no way home: " + world.status.ToJson());
        --touches; // not for a window
        Note("came home from a machine");
        if (!ScenesController::Instance().IsInMainMapScene())
            throw std::runtime_error("not at home: " + world.status.ToJson());
    }

    void ReadAdMail() {
        const std::vector<MailInfor> mails = MailInfoManager::Instance().MailInfoList();
        const auto mail = std::ranges::find(mails, MailFactory::kRewardAd, &MailInfor::Type);
        if (mail != mails.end())
            MailActions::HandleClickMail(*mail, [] {});
        Note("read the mail");
    }
    void LookIntoStore() {
        StoreController::Instance().TryShowBigStore();
        Note("closed the store");
    }

    static int TotalSpins() { return UserMachineData::Instance().TotalSpinCount; }
    void Stay(int seconds) {
        for (const std::int64_t end = world.clock.Utc() + 1000 * std::int64_t{seconds};
             world.clock.Utc() < end;)
            Note("stayed");
    }

    std::vector<Opening> openings;
    int touches = 0; // that windows ask for; who touches the same button again only waits for it
    std::vector<std::string> missingAds; // when one might have come, and why it didn't
    std::int64_t paymentTime = std::numeric_limits<std::int64_t>::max();

    // Closes whatever opens, until nothing has for some time.
    void Note(const std::string& whatHeDid) {
        std::string reason = whatHeDid;
        const auto before = std::ssize(openings);
        const int spins = TotalSpins();
        _seconds = 0;
        for (int quiet = 0; quiet < kPatience; quiet += !world.web.IsBusy()) { // which takes no time
            PlayFrame();
            NoteAds(reason);
            if (AdMediation::Instance().CurrentAd()) {
                quiet = 0;
                if (world.clock.Time() > _adStart + _secondsForAds)
                    Press("AdScreen/Close");
                continue;
            }
            const auto state = nlohmann::json::parse(world.status.ToJson());
            if (_hasTouchedClose && (!_touched || !_touched->IsActive())) {
                _hasTouchedClose = false;
                _shown.clear(); // the next one may be of the same name
            }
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
            const bool isSpinning = machine.IsPlaying() && machine.State != MachineState::Idle;
            const bool isOver = machine.Mode == SpinMode::Auto && TotalSpins() > spins + 2; // that goes on
            if (!shown.empty() || (isSpinning && !isOver))
                quiet = 0;
            if (!shown.empty())
                Close();
            else if (machine.View() && machine.View()->Effect().IsShowingSpecialWinEffect()) {
                world.input.Press({0, 0});
                PlayFrame();
                world.input.Release({0, 0});
            }
        }
        NoteMissingAds(whatHeDid, std::span(openings).subspan(before));
    }

    // False if it can't be pressed, or not yet.
    bool Press(const char* button) {
        try {
            const PressSpot spot = FindPressSpot(button, PressKind::Tap);
            const bool isForWindow = spot.node->Parent()->Name() != "HourBonus";
            touches += std::exchange(_touched, spot.node) != spot.node && isForWindow;
            _hasTouchedClose = spot.node->Name() == "Close";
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
        if (_secondsForAds > 0 && (Press("Watch/Button") || Press("Frame/Watch")))
            return;
        for (const char* button :
             {"GuideClick",
              "Next",
              "HourBonusWheel/Panel/Spin",
              "Sure",
              "Collect",
              "Collect/Button",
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

protected:
    // In M56.
    static constexpr std::uint64_t kBet = 50'000;             // or what the level allows
    static constexpr std::uint64_t kSmallBet = 3000;          // ads offer to pay such wins again
    static constexpr std::uint32_t kGreatWin = 1'350'069'555; // the seed of a round that pays it 64 times

private:
    static constexpr int kPatience = 5;   // seconds without anything new
    static constexpr int kLongest = 3600; // of one thing that he does

    void NoteAds(std::string& reason) {
        const UserBasicData& player = UserBasicData::Instance();
        for (const ADSShowEvent& event : std::exchange(_ads.events, {})) {
            if (!event.IsPlaying)
                continue;
            const int strategy = GroupConfig::Instance().GetAdStrategyId();
            const std::string name(engine::NameOf(event.AdMoment));
            openings.push_back(
                {.time = world.clock.Utc() / 1000,
                 .window = name,
                 .reason = reason,
                 .ad = ShownAd{
                     event.AdMoment,
                     AdStrategyConfig::Instance().GetStrategyDataById(strategy),
                     player.TotalPayAmount,
                     player.RegistrationTime}});
            reason += " and saw " + name;
            _adStart = world.clock.Time();
        }
    }
    void NoteMissingAds(const std::string& whatHeDid, std::span<const Opening> since) {
        for (const auto& [deed, moment] : kAdMoments) {
            const std::string name(engine::NameOf(moment));
            if (deed != whatHeDid || std::ranges::count(since, name, &Opening::window) > 0)
                continue;
            std::string reason;
            if (ADSShowManager::Instance().CanShowADS(moment, &reason))
                reason = "not offered";
            missingAds.push_back("no " + name + ", as he " + whatHeDid + ": " + reason);
        }
    }

    void Touch(engine::Vec2 place) {
        world.input.Press(place);
        world.input.Release(place);
    }

    const int _secondsForAds; // for each; 0: he declines those that are offered
    Heard<ADSShowEvent> _ads;
    double _adStart = 0;             // of the one that runs
    std::vector<std::string> _shown; // just now
    int _seconds = 0;
    engine::Ref<engine::Node> _touched; // the last button
    bool _hasTouchedClose = false;
    BonusHands _hands;
};
