#include "machine/PuzzleMachine.h"

#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"
#include "activities/rules/ActivityManager.h"
#include "ads/rules/ADSShowManager.h"
#include "assets/MachineAssetManager.h"
#include "assets/MachineViews.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/features/CorePlayModuleTapBox.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/JackpotWinManager.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/AutoSpin.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleUtility.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/features/CollectMarkers.h"
#include "machine/features/FreeSpins.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/WinCoins.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/MapEffect.h"
#include "ui/scenes/ScenesController.h"
#include "ui/widgets/UIAdapterBehaviour.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/FavoriteBetHelper.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleMachine,
    FIELD(_puzzleConfig),
    FIELD(_reelFrameParent),
    FIELD(_effect),
    FIELD(_backgroundParent),
    FIELD(_machineBar),
    FIELD(_topBar))

namespace {

constexpr float kRespinPreWaitTime = 1, kRespinPreWaitTimeFail = 0.1f;
constexpr float kWaitAfterLostRespin = 0.5f;
constexpr float kRespinAudioDelay = 1;

MachineController& Controller() {
    return MachineController::Instance();
}

bool CanStartRound() {
    return !WindowManager::Instance().IsThereOpeningWindow() && !ADSShowManager::Instance().IsPlaying() &&
        !ScenesController::Instance().IsAsyncLoading();
}

void EndSpecialMode() {
    if (Controller().Special == SpecialMode::Normal)
        return;
    Controller().EndSpecialModeHandler.Raise();
    Controller().Special = SpecialMode::Normal;
}

} // namespace

void PuzzleMachine::Init(const std::string& machine) {
    _coreMachine = Controller().CoreMachine();
    _gameData = &Controller().GameData();
    const BasicConfig& basic = Controller().BasicConfig();
    Controller().PuzzleConfig = _puzzleConfig;
    const Node* motion = UIUtility::CreateObj(
        basic.ReelCount == 5 ? "Game/PuzzleReelSpinConfig_Reel5" : "Game/PuzzleReelSpinConfig", &GetNode());
    Controller().PuzzleReelSpinConfig = motion->Get<PuzzleReelSpinConfig>();

    InitImages();
    InitReelFrame();
    _machineBar->Init();
    _autoSpin = GetNode().Add<AutoSpin>();
    _effect->Init(*this);
    InitResolutionAdaption();
    _bonusViews.Create(*this);
    if (basic.TriggerType == TriggerType::Collect || basic.IsCollection2())
        Controller().StartSpinEventHandler.Add(
            this, [this] { CollectMarkers::GenerateCollectOnSymbols(*this); });
    PlayMachineBGM();
    UserMachineData::Instance().CurrentMachine = machine;
    if (MachineUnlockSettingConfig::Instance().IsNormalMachine(machine))
        UserMachineData::Instance().CurrentNormalMachine = machine;

    Status& status = World::Current().status;
    status.Add(this, "machine", [] { return Controller().Name(); });
    status.Add(this, "round", [] { return std::string(NameOf(Controller().State)); });
    status.Add(this, "spinMode", [] { return std::string(NameOf(Controller().Mode)); });
    status.Add(this, "bet", [this] { return _gameData->BetAmount(); });
    status.Add(this, "win", [this] { return _gameData->BookedWinAmount(); });
    status.Add(this, "winType", [this] { return std::string(NameOf(_gameData->WinType())); });
    status.Add(this, "stops", [this] {
        std::vector<std::string> stops;
        for (const auto& reel : ReelList())
            stops.push_back(std::to_string(reel->GetCurrentStopIndex()));
        return stops;
    });
    AnalysisManager::Instance().EnterMachine(machine);
}

void PuzzleMachine::InitImages() {
    InitBackgroundTemplate();
}

void PuzzleMachine::InitBackgroundTemplate() {
    const std::string& own = Controller().BasicConfig().BackgroundPrefab;
    UIUtility::CreateMachineAsset(
        own.empty() ? "Game/BackgroundM1" : own, Controller().Name(), _backgroundParent, true);
}

void PuzzleMachine::ExchangeTopBar(Node& own) {
    _topBar->Destroy();
    _topBar = &own;
    Node* coin = own.FindDeep("Credits/Coin");
    GetNode().GetBelow<WinCoins>()->to = coin;
    GetNode().GetBelow<MapEffect>()->to = coin;
}

void PuzzleMachine::InitReelFrame() {
    const BasicConfig& basic = Controller().BasicConfig();
    const std::string& own = basic.ReelFramePrefab;
    Node* frame = nullptr;
    if (!own.empty() && (basic.ReelCount != 3 || basic.ForceChangeReel))
        frame = UIUtility::CreateMachineAsset(own, Controller().Name(), _reelFrameParent, true);
    if (!frame)
        frame =
            UIUtility::CreateObj("Game/ReelFrame" + std::to_string(basic.ReelCount), _reelFrameParent, true);
    _reelFrame = frame->Get<PuzzleReelFrame>();
    _reelFrame->Init(*this);
}

void PuzzleMachine::InitResolutionAdaption() {
    const float own = Controller().BasicConfig().CustomReelFrameOnPad;
    const float factor = own == 0 ? _puzzleConfig->GetReelFrameScaleOnIpad() : own;
    const Vec3 scale = _reelFrame->GetNode().GetPlace().scale;
    auto* adapter = _reelFrame->GetNode().Add<UIAdapterBehaviour>();
    adapter->DisableAutoAdapt();
    adapter->UpdateScale({scale.x * factor, scale.y * factor, scale.z});
}

void PuzzleMachine::PlayMachineBGM() {
    PlayBGM(Controller().BasicConfig().MachineBGMEffect, AudioManager::GetMachineBGM());
}

void PuzzleMachine::PlaySpecialBGM() {
    const BasicConfig& basic = Controller().BasicConfig();
    if (basic.SpecialBGM != AudioType::None)
        PlayBGM(basic.SpecialBGMEffect, basic.SpecialBGM);
}

// Some machines greet the player first.
void PuzzleMachine::PlayBGM(AudioType greeting, AudioType music) {
    _startMusic.Stop();
    const float seconds = AudioManager::IsMusicOn() ? AudioManager::GetSeconds(greeting) : 0;
    if (seconds == 0) {
        AudioManager::PlaySoundBGM(music);
        return;
    }
    AudioManager::StopSoundBGM();
    AudioManager::PlaySound(greeting);
    _startMusic = FrameTimer::Start(*this, seconds, [music] { AudioManager::PlaySoundBGM(music, 0); });
}

void PuzzleMachine::OnDestroy() {
    if (_coreMachine)
        MachineAssetManager::Instance().UnloadMachineAssetBundle(Controller().Name());
}

const std::vector<Ref<PuzzleReel>>& PuzzleMachine::ReelList() const {
    return _reelFrame->ReelList();
}

bool PuzzleMachine::AreReelsStopped() const {
    return std::ranges::all_of(ReelList(), &PuzzleReel::IsReelStop);
}

PuzzleEffect& PuzzleMachine::Effect() const {
    return *_effect;
}

MachineBarBase& PuzzleMachine::MachineBar() const {
    return *_machineBar;
}

PuzzleReelFrame& PuzzleMachine::ReelFrame() const {
    return *_reelFrame;
}

BackgroundEffects& PuzzleMachine::Background() const {
    return *_backgroundParent->Get<BackgroundEffects>();
}

void PuzzleMachine::ChangeState(MachineState state) {
    if (std::exchange(Controller().State, state) != state)
        TovrelEventManager::instance().Raise(MachineStateChangeEvent());
}

void PuzzleMachine::SpinButtonDown() {
    if (Controller().Mode == SpinMode::Auto) {
        SetSpinMode(SpinMode::Normal);
        return;
    }
    _effect->TouchSpecialWinEffect(); // as anywhere; a window that it opens comes before the next round
    if (Controller().State == MachineState::SmallGameFront) {
        const SmallGameState game = _coreMachine->SmallGameState();
        Controller().SpinData.IsUserTriggeredNextSpin =
            game != SmallGameState::BonusRespin && // their end shows a prize
            game != SmallGameState::BonusFewTimesRespin;
        return;
    }
    if (!HasUseForSpinButton())
        return;
    switch (Controller().State) {
    case MachineState::Idle:
        TryStartRound();
        return;
    case MachineState::Spinning:
        ForceHalt();
        return;
    case MachineState::PostSpin:
        EndPostSpinEarly();
        return;
    case MachineState::SmallGameFront:
    case MachineState::SmallGameBehind:
    case MachineState::PreSpin:
        return;
    }
}

bool PuzzleMachine::HasUseForSpinButton() const {
    if (Controller().Mode == SpinMode::Auto)
        return true;
    switch (Controller().State) {
    case MachineState::Idle:
        return true;
    case MachineState::Spinning:
        return !CoreSmallGameController::Instance().IsPlaying();
    case MachineState::SmallGameFront:
        return _coreMachine->SmallGameState() == SmallGameState::DeluxeVegas; // whose pauses it ends
    case MachineState::PostSpin:                                              // banners count to their end
        return !_shouldRespin && _gameData->WinType() == WinType::Normal &&
            Controller().SpinData.EndPostSpin.IsRunning();
    case MachineState::SmallGameBehind:
    case MachineState::PreSpin:
        return false;
    }
    return false;
}

// Whoever has too few credits has been led to the store by the press, and would be again once it is closed.
void PuzzleMachine::SpinButtonLongPressed() {
    if (Controller().Mode == SpinMode::Auto || (!_gameData->HasEnoughCredits() && !CanStartRound()))
        return;
    SetSpinMode(SpinMode::Auto);
    if (Controller().State == MachineState::Idle)
        TryStartRound();
}

void PuzzleMachine::SetSpinMode(SpinMode mode) {
    _autoSpin->SetSpinMode(mode);
}

void PuzzleMachine::EnterSpecialMode(SpecialMode mode) {
    if (Controller().State != MachineState::Idle || Controller().Special == mode) {
        // Free spins that pause at their end leave no other moment: the round that runs has the mode.
        if (Controller().BasicConfig().FreeSpinEffectType == FreeSpinEffectType::Pause)
            Controller().Special = mode;
        return;
    }
    Controller().Special = mode;
    Controller().EnterSpecialModeHandler.Raise();
    if (mode == SpecialMode::FreeMaxBet) {
        _ownBet = _gameData->BetAmount();
        _gameData->MaxBet();
        TryStartRound();
    }
}

void PuzzleMachine::ContinueOpenRound() {
    const auto& rounds = UserMachineData::Instance().OpenRounds.Get();
    const auto round = rounds.find(_coreMachine->Name());
    if (round == rounds.end())
        return;
    _gameData->SetBetOfOpenRound(round->second.Bet);
    _ownBet = round->second.OwnBet;
    JackpotWinManager::Instance().ContinueRound(round->second.JackpotPoints);
    Controller().Special = static_cast<SpecialMode>(round->second.SpecialMode);
    if (Controller().Special != SpecialMode::Normal)
        Controller().EnterSpecialModeHandler.Raise();
    ChangeState(MachineState::PreSpin); // nobody changes the bet or leaves
    Start(StartOpenRound());
}

Step PuzzleMachine::StartOpenRound() {
    co_await Until(CanStartRound);
    // Meanwhile another copy of the player's data may have come, or one with too few credits.
    auto& rounds = *UserMachineData::Instance().OpenRounds;
    if (rounds.contains(_coreMachine->Name()) && TryStartRound())
        co_return;
    rounds.erase(_coreMachine->Name());
    EndSpecialMode();
    ReturnToOwnBet();
    _gameData->SetBetIndex(_gameData->BetIndex()); // or the other copy's level wouldn't allow it
    ChangeState(MachineState::Idle);
}

void PuzzleMachine::ReceivePlayer() {
    Start(ShowNewPlayerIn());
}

Step PuzzleMachine::ShowNewPlayerIn() {
    if (Controller().State != MachineState::PreSpin) { // else nothing has been won yet
        co_await Until([] { return Controller().State == MachineState::Idle; });
        EndLastSpinEffect();
        _gameData->BeginRound();
    }
    co_await NextFrame(); // by then all others know him
    // A login may still ask which data to keep.
    co_await Until([] { return Controller().State == MachineState::Idle && CanStartRound(); });
    if (!MachineUnlockManager::Instance().CheckMachineUnlock(_coreMachine->Name()))
        ScenesController::Instance().EnterMainMapScene();
}

bool PuzzleMachine::TryStartRound() {
    _autoSpin->CancelNextRound();
    if (!CanStartRound())
        return false;
    ReelGames::ExecuteSpecialPlayPre(*this);
    const bool isFree = Controller().Special == SpecialMode::FreeMaxBet;
    if (!isFree && !_gameData->HasEnoughCredits()) {
        CreditsManager::Instance().OutOfCredits();
        SetSpinMode(SpinMode::Normal);
        return false;
    }
    Controller().AddSpinCount();
    auto& rounds = *UserMachineData::Instance().OpenRounds;
    const bool isContinued = rounds.contains(_coreMachine->Name());
    rounds[_coreMachine->Name()] = {
        .Bet = _gameData->BetAmount(),
        .OwnBet = _ownBet,
        .SpecialMode = static_cast<int>(Controller().Special),
        .JackpotPoints = JackpotWinManager::Instance().RoundPoints(_coreMachine->Name()),
        .IsContinued = isContinued};
    _coreMachine->TryStartRound(); // saves
    Spin(/*isRespin=*/false);
    if (!isFree)
        _gameData->SubtractCreditsFromBet();
    _gameData->BeginRound();
    return true;
}

void PuzzleMachine::Spin(bool isRespin) {
    EndLastSpinEffect();
    ChangeState(MachineState::Spinning);
    Controller().SpinData = {};
    _shouldRespin = false;
    _effect->EnterSpin();

    const auto input = _coreMachine->MakeSpinInput(_gameData->BetAmount(), isRespin);
    Controller().PreSpinEventHandler.Raise();
    const std::shared_ptr<CoreSpinResult> result = _coreMachine->Spin(input);
    UserBasicData::Instance().UpdateSpinDays();
    _spinManager.StartSpinReels(result);
    Controller().StartSpinEventHandler.Raise();
    PlaySpinSound();
    CoreSmallGameController::Instance().EndRound();
}

void PuzzleMachine::EndLastSpinEffect() {
    _winTypes.Stop();
    _effect->EndWinEffect();
}

Step PuzzleMachine::SpinFreely(std::shared_ptr<CoreSpinResult> result) {
    Controller().SpinData = {};
    Controller().SetCoreSpinResult(result);
    _spinManager.StartSpinReels(result);
    co_await HearReels();
}

Step PuzzleMachine::HearReels() {
    PlaySpinSound();
    co_await Until([this] { return AreReelsStopped(); });
    AudioManager::StopSound(Controller().SpinData.SpinSound);
}

void PuzzleMachine::PlaySpinSound() {
    const BasicConfig& basic = Controller().BasicConfig();
    AudioType sound = AudioType::None;
    float delay = _puzzleConfig->spinReelAudioDelay;
    if (_coreMachine->SmallGameState() == SmallGameState::Rewind) {
        sound = AudioType::RewindSpinReel;
        delay = _puzzleConfig->rewindSpinReelAudioDelay;
    } else if (_coreMachine->SmallGameState() == SmallGameState::FreeSpin) {
        sound = AudioType::FreeSpinSpinReel;
        delay = _puzzleConfig->freeSpinReelAudioDelay;
    } else if (basic.SpinReelSoundNumber != 0) {
        sound = AudioManager::RollSound(_coreMachine->Name(), basic.SpinReelSoundNumber);
    } else if (!basic.SpinReelSoundNames.empty()) {
        sound = RandomUtility::RandomIndexWithoutRandomGenerator(basic.SpinReelSoundNames);
    } else {
        sound = AudioManager::RollSound("SpinReel");
    }
    FrameTimer::Start(*this, delay - _puzzleConfig->tryStartRoundDelay, [sound] {
        PuzzleSpinData& spin = Controller().SpinData;
        spin.SpinSound = sound;
        if (AudioManager::PlaySound(sound) || !AudioManager::IsSoundOn())
            return;
        spin.SpinSound = AudioManager::RollSound("SpinReel");
        AudioManager::PlaySound(spin.SpinSound);
    });
}

void PuzzleMachine::SmallGameSettle(std::shared_ptr<CoreSpinResult> result) {
    Controller().SetCoreSpinResult(result);
    _gameData->RefreshWinType(result->WinRatio);
    TryPayAgain(_gameData->WinType());
    _effect->StartWinEffect(_gameData->WinType(), result->NormalWinType, false, true);
}

void PuzzleMachine::SetAllReelActive(bool isActive) {
    for (const auto& reel : ReelList())
        reel->GetNode().SetActive(isActive);
}

void PuzzleMachine::ForceHalt() {
    Controller().SpinData.IsUserForcedHalt = true;
    for (const auto& reel : ReelList())
        reel->SetShouldHalt();
}

void PuzzleMachine::OnFrame() {
    if (Controller().State == MachineState::Spinning && AreReelsStopped())
        AllReelsHaltSpin();
}

void PuzzleMachine::AllReelsHaltSpin() {
    for (const auto& reel : ReelList())
        reel->AllReelStop();
    _effect->EndSpinEffect();
    AudioManager::StopSound(Controller().SpinData.SpinSound);
    EnterSmallGameFront();
}

void PuzzleMachine::EnterSmallGameFront() {
    ChangeState(MachineState::SmallGameFront);
    CoreSpinResult& result = *_coreMachine->SpinResult();
    const bool isNew = _coreMachine->CheckSwitchSmallGameState(result, SmallGameMomentType::Front);
    if (!isNew || _coreMachine->SmallGameState() != SmallGameState::FreeSpin ||
        !Controller().BasicConfig().SwitchBeforeFreeSpin || result.SymbolListBefore.empty()) {
        PlaySmallGames(&PuzzleMachine::EnterCollect2);
        return;
    }
    // The free spins begin with the symbols that these have become. The stage begins first: it asks which
    // symbols have triggered it, and they are forgotten with the state.
    Start(PlaySmallGame(ReelGames::Find(SmallGameState::SwitchSymbol), &PuzzleMachine::EnterCollect2));
    _coreMachine->ForceSwitchSymbol(false);
}

// Those that the spin has started, one after the other. Then the round goes on.
void PuzzleMachine::PlaySmallGames(Stage next) {
    if (const CoreSmallGameBase* core =
            CoreSmallGameController::Instance().TryNextSmallGameStage(*_coreMachine))
        Start(PlaySmallGame(ReelGames::Find(core->SmallGameState), next));
    else
        (this->*next)();
}

Step PuzzleMachine::PlaySmallGame(ReelGames::Perform perform, Stage next) {
    co_await perform(this);
    const std::shared_ptr<CoreSpinResult> asked = std::exchange(_resultToAsk, nullptr);
    PlaySmallGames(next);
    if (asked)
        _coreMachine->CheckSwitchSmallGameState(*asked, SmallGameMomentType::Front);
}

void PuzzleMachine::EnterCollect2() {
    if (Controller().BasicConfig().IsCollection2())
        Start(PerformCollect2());
    else
        EnterPostSpin();
}

Step PuzzleMachine::PerformCollect2() {
    co_await CollectMarkers::FlyToWin(this);
    EnterPostSpin();
}

void PuzzleMachine::EnterPostSpin() {
    ChangeState(MachineState::PostSpin);
    _shouldRespin = _coreMachine->ShouldRespin();
    if (!HasViewToPay())
        CheckAddWinAmount();
    const float seconds = HasViewShownWin() ? 0 : PresentWin();
    _coreMachine->CheckAddJackpotPoint(_gameData->WinType());
    RestartRespinAudio();
    if (IsRoundDecided())
        SaveRound();
    for (const auto& reel : ReelList())
        reel->Effects().StartReelLightEndEffect();
    Controller().EndSpinEventHandler.Raise();
    // In the next frame at the soonest: the stage before may still have to ask whether its game has ended.
    Controller().SpinData.EndPostSpin = FrameTimer::Start(*this, seconds, [this] { EnterSmallGameBehind(); });
}

// The view first shows by how much a respin's win is multiplied. The next respin waits for it.
bool PuzzleMachine::HasViewToPay() const {
    return _coreMachine->SmallGameState() == SmallGameState::ReSpinRatio &&
        _coreMachine->LastSmallGameState() == SmallGameState::ReSpinRatio &&
        _bonusViews.Find(SmallGameState::ReSpinRatio);
}

// The views of these games end with a panel of their own.
bool PuzzleMachine::HasViewShownWin() const {
    const SmallGameState last = _coreMachine->LastSmallGameState();
    return (last == SmallGameState::BonusRespin || last == SmallGameState::BonusFewTimesRespin) &&
        _bonusViews.Find(last);
}

float PuzzleMachine::PresentWin() {
    const CoreSpinResult& result = *_coreMachine->SpinResult();
    const CoreMultiLineCheckResult* lines = result.MultiLineCheckResult.get();
    const std::size_t passes = lines ? lines->WinTypes.size() : 0;
    if (!_shouldRespin)
        TryPayAgain(passes > 1 ? lines->WinTypes.back() : _gameData->WinType());
    if (passes > 1)
        _winTypes = Start(ShowWinTypes());
    else
        _effect->StartWinEffect(_gameData->WinType(), result.NormalWinType, _shouldRespin, true);
    const bool isLonger = passes > 1 && lines->WinTypes.front() != WinType::None;
    return GetPostSpinWaitTime() * (isLonger ? static_cast<float>(passes) : 1);
}

// The views of some bonus games have shown by themselves what the round had won before.
std::uint64_t PuzzleMachine::GetBannerAmount() const {
    const SmallGameState bonus = _coreMachine->SmallGameState();
    const bool isShown = bonus == SmallGameState::BonusFewTimesRespin || bonus == SmallGameState::MineCar ||
        bonus == SmallGameState::Cornucopia || bonus == SmallGameState::DeluxeVegas ||
        bonus == SmallGameState::DemonHunter;
    return isShown ? _coreMachine->SpinResult()->WinAmount : _gameData->WinAmount();
}

// At once, also where the banner comes later: the round that has won it may be saved by then.
void PuzzleMachine::TryPayAgain(WinType type) {
    auto* event = ActivityManager::Opened<DoubleSpecialWinActivity>();
    const std::uint64_t win = GetBannerAmount();
    if (!event || !PuzzleUtility::IsSpecialWin(type) || !event->TryUseBuff(win))
        return;
    _paidAgain += win;
    Controller().SpinData.IsWinPaidAgain = true;
}

void PuzzleMachine::RestartRespinAudio() {
    const AudioType sound = Controller().BasicConfig().RespinAudio;
    AudioManager::StopSound(sound);
    if (_shouldRespin)
        FrameTimer::Start(*this, kRespinAudioDelay, [sound] { AudioManager::PlaySound(sound); });
}

bool PuzzleMachine::CheckAddWinAmount() {
    const std::shared_ptr<CoreSpinResult>& result = _coreMachine->SpinResult();
    if (std::exchange(_paidResult, result) == result)
        return false;
    if (!JackpotManagerNew::Instance().RefreshReward(*result))
        JackpotWinManager::Instance().RefreshJackpotWin(*result);
    if (!result->IsJackpotWin && !result->IsWinWithNonZeroRatio())
        return false;
    _gameData->AddWinAmount(result->WinAmount);
    return result->WinAmount > 0;
}

void PuzzleMachine::SetResultPaid() {
    _paidResult = _coreMachine->SpinResult();
}

void PuzzleMachine::AskAfterStage() {
    _resultToAsk = _coreMachine->SpinResult();
}

bool PuzzleMachine::IsRoundDecided() const {
    const bool hasGamesBehind =
        CorePlayModuleTapBox::PrizeMoment(Controller().BasicConfig()) == SmallGameMomentType::Behind;
    return !_shouldRespin && !hasGamesBehind && Controller().Special != SpecialMode::DoubleWin;
}

// The lines first, then what special symbols have won.
Step PuzzleMachine::ShowWinTypes() {
    const std::shared_ptr<CoreSpinResult> result = _coreMachine->SpinResult();
    const std::vector<WinType> types = result->MultiLineCheckResult->WinTypes;
    for (std::size_t i = 0; i < types.size(); ++i) {
        if (i > 0) {
            result->MultiLineCheckResult->NextIndex();
            _effect->EndWinEffect();
        }
        const bool isLast = i + 1 == types.size();
        if (isLast) {
            AudioManager::PlaySound(AudioType::M70_JackpotTip);
            _effect->StartWinEffect(types[i], result->NormalWinType, _shouldRespin, true);
        } else {
            _effect->StartWinEffectWithOutSpecialEffect(types[i], result->NormalWinType, _shouldRespin, true);
        }
        if (types[i] != WinType::None) {
            co_await Seconds(
                PuzzleUtility::IsSpecialWin(types[i]) ? _puzzleConfig->epicWinTickTime
                                                      : _puzzleConfig->lowWinTickTime);
        }
    }
}

float PuzzleMachine::GetPostSpinWaitTime() const {
    if (!_shouldRespin)
        return Controller().SpinData.GetPostSpinWaitTime();
    const auto& last = _coreMachine->LastSpinResult();
    if (last && last->Type != SpinResultType::Win)
        return kWaitAfterLostRespin;
    const float own = Controller().BasicConfig().PostSpinWaitTimeWhenRespin;
    return own == -1 ? _puzzleConfig->postSpinWaitTimeWhenRespin : own;
}

void PuzzleMachine::EndPostSpinEarly() {
    Controller().SpinData.EndPostSpin.Stop();
    _machineBar->EndPostSpinEarly();
    EnterSmallGameBehind();
}

void PuzzleMachine::EnterSmallGameBehind() {
    ChangeState(MachineState::SmallGameBehind);
    CoreSmallGameController::Instance().ResetInterator();
    _coreMachine->CheckSwitchSmallGameState(*_coreMachine->SpinResult(), SmallGameMomentType::Behind);
    PlaySmallGames(&PuzzleMachine::EndSmallGameBehind);
}

void PuzzleMachine::EndSmallGameBehind() {
    if (_shouldRespin)
        Start(StartRespin());
    else
        TryEndRound();
}

Step PuzzleMachine::StartRespin() {
    float pause = GetRespinPreTime();
    if (_coreMachine->SmallGameState() == SmallGameState::ReSpinRatio) {
        _effect->EndWinEffectWithSymbolWin();
        if (BonusView* view = _bonusViews.Find(SmallGameState::ReSpinRatio)) {
            co_await view->Play(
                CoreSmallGameController::Instance().PlayedSmallGame(), _gameData->BetAmount(), this);
            pause = 0;
        }
    }
    ChangeState(MachineState::PreSpin);
    _effect->StartRespinPreEffect();
    if (_coreMachine->SmallGameState() == SmallGameState::Rewind) // other games begin with it
        _effect->StartSmallGameEffect();
    co_await Seconds(pause);
    co_await CountFreeSpin(this);
    ReelGames::ExecuteSpecialPlayPre(*this);
    Spin(/*isRespin=*/true);
}

float PuzzleMachine::GetRespinPreTime() const {
    const BasicConfig& basic = Controller().BasicConfig();
    const auto& last = _coreMachine->LastSpinResult();
    if (!last)
        return kRespinPreWaitTime;
    if (_coreMachine->LastSmallGameState() == SmallGameState::None) {
        return basic.FreeSpinEffectType == FreeSpinEffectType::Pause ? 0 // its counter takes its time
            : basic.EnableTriggerSmallGameDelay                      ? basic.TriggerSmallGameDelay
                                                                     : kRespinPreWaitTime;
    }
    return last->Type == SpinResultType::Win ? kRespinPreWaitTime : kRespinPreWaitTimeFail;
}

void PuzzleMachine::TryEndRound() {
    _effect->EndSmallGameEffect();
    Controller().EndRoundEventHandler.Raise();
    Controller().MachineEndRoundHandler.Raise(*_coreMachine->SpinResult(), *_gameData);
    if (Controller().Special == SpecialMode::DoubleWin && _gameData->RoundWinAmount() > 0)
        Controller().DuringSpecialModeHandler.Raise();
    const float doubling = Controller().GetSpecialModeEffectDuringTime();
    if (doubling == 0)
        EndRound();
    else
        FrameTimer::Start(*this, doubling, [this] { EndRound(); });
}

void PuzzleMachine::EndRound() {
    // Doubled wins are paid a second time, within the round that they belong to.
    if (Controller().Special == SpecialMode::DoubleWin && _gameData->RoundWinAmount() > 0)
        _gameData->AddWinAmount(_gameData->RoundWinAmount());
    ChangeState(MachineState::Idle);
    SaveRound();
    TovrelEventManager::instance().Raise(RegisterWinAmountEvent{_gameData->RoundWinAmount()});
    ReportBankruptcy();
    EndSpecialMode();
    FavoriteBetHelper::AddBetCount(_gameData->BetIndex());
    Controller().PostSpinHandler.Raise(*_coreMachine->SpinResult(), *_gameData);
    ReturnToOwnBet();
    if (PopWindowManager* windows = PopWindowManager::Instance(); windows && windows->TryPopEndRound())
        EndLastSpinEffect();
    const bool hasWindow = WindowManager::Instance().IsThereOpeningWindow();
    Controller().TryEndRoundHandler.Raise(hasWindow);
    if (!hasWindow)
        Controller().UpdateBetAfterWindowClosed();
    _autoSpin->PlanNextRound();
}

void PuzzleMachine::ReturnToOwnBet() {
    if (const std::uint64_t bet = std::exchange(_ownBet, 0))
        _gameData->SetBetNumber(bet);
}

void PuzzleMachine::ReportBankruptcy() const {
    const std::uint64_t credits = CreditsManager::Instance().Credits(), bet = _gameData->BetAmount();
    const bool isBelowLowest = credits < _gameData->MinBetAmount();
    if (isBelowLowest || credits < bet)
        AnalysisManager::Instance().SendBankruptcy(
            _coreMachine->Name(), Controller().Mode, isBelowLowest, credits < bet, bet, credits);
}

void PuzzleMachine::SaveRound() {
    const std::string& machine = _coreMachine->Name();
    UserBasicData::Instance().HoldSaves();
    if (UserMachineData::Instance().OpenRounds->erase(machine) > 0) // the first time
        spinFollowers.bookRound.Raise(
            {machine,
             _gameData->BetAmount(),
             _gameData->BookedWinAmount(),
             _gameData->BookedWinType(),
             *_coreMachine->SpinResult(),
             _gameData->BetIndex(),
             std::exchange(_paidAgain, 0)});
    UserBasicData::Instance().ReleaseSaves();
    _coreMachine->EndRound(); // saves it all
}
