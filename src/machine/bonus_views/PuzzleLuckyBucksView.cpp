#include "machine/bonus_views/PuzzleLuckyBucksView.h"

#include "core/features/CoreLuckyBucks.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/PrizeEffects.h"
#include "machine/bonus_views/PuzzleTapBoxPlayBoard.h"
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/ListUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleLuckyBucksView,
    FIELD(_bucksReel),
    FIELD(_lights),
    FIELD(_spinsNum),
    FIELD(_spinsEffect),
    FIELD(_scenery),
    FIELD(_surroundings),
    FIELD(_prizeEffects),
    FIELD(_playBoard),
    FIELD(_resultBoard))

namespace {

constexpr LuckyBucksRollConfig kNormalRoll{10'000, 10'000, 10'000};
constexpr LuckyBucksRollConfig kHypeRoll{10'000, 6'000, 700}; // the player can read the last bills

// Seconds.
constexpr float kHighLight = 0.09f, kBetweenSweeps = 0.15f, kAllLights = 0.7f;
constexpr float kBetweenStarts = 0.05f, kStartStopSpin = 0.7f, kAfterBlanks = 0.5f, kAfterBills = 1;
constexpr float kAfterGreatBill = 1.6f; // the player looks nowhere else
constexpr float kHypeSpin = 0.9f, kDarken = 0.3f;
constexpr float kRatio = 0.55f;

constexpr int kSweeps = 2;
constexpr int kGreatBill = 50; // for which coins rise and rays turn
constexpr float kDark = 0.35f, kQuietMusic = 0.25f;

// As the sheet's LuckyBucksCoinWinRadio divides the bills.
constexpr AudioType kWinSounds[] = {
    AudioType::M65_BucksWinLittle, AudioType::M65_BucksWinMiddle, AudioType::M65_BucksWinHuge};

} // namespace

void PuzzleLuckyBucksView::Init(PuzzleMachine&) {
    _config = MachineController::Instance().MachineConfig().GetSmallGameConfig<LuckyBucksConfig>(
        SmallGameState::LuckyBucks);
}

Step PuzzleLuckyBucksView::Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine>) {
    auto* game = static_cast<CoreLuckyBucks*>(core);
    _playBoard->Begin(bet);
    _resultBoard->Hide();
    for (const auto& reel : _bucksReel)
        reel->Init(*_config);
    int left = LuckyBucksConfig::InitRollTimes;
    ShowSpinsNum(left);
    AudioManager::PlaySound(AudioType::M65_TipSmallGame);
    co_await Enter();
    co_await Until([this] { return _scenery->Playing() == "Idle"; });
    co_await LightUp();

    AudioManager::PlaySoundBGM(AudioType::M65_LuckyBucksBgm);
    while (const LuckyBucksResult* result = game->TryGetNextResult()) {
        ShowSpinsNum(left - 1);
        co_await Spin(result, game->IsEnd());
        left = result->LastSpinTime;
    }

    _scenery->SetTrigger("End");
    int sum = 0;
    for (const auto& [reel, bill] : game->TotalRatio()) {
        sum += bill;
        _lights[reel]->SetTrigger("Count");
        AudioManager::PlaySound(AudioType::M65_Ratio);
        _playBoard->Add(_bucksReel[reel]->GetNode(), std::to_string(sum));
        co_await Seconds(kRatio);
    }
    co_await Until([this] { return !_playBoard->IsAdding(); });
    const std::uint64_t win = bet * static_cast<std::uint64_t>(sum);
    co_await _resultBoard->Show(bet, std::to_string(sum), win);
    AudioManager::PlaySoundBGM(AudioType::None);
    AnalysisManager::Instance().SendLookupGame("LuckyBucks", win, std::to_string(sum));
    co_await Leave(win, game->PrizeMoment());
}

// Light runs along the windows, against the way of the bills, and then they all shine.
Step PuzzleLuckyBucksView::LightUp() {
    AudioManager::PlaySound(AudioType::M65_LampLight);
    for (int sweep = 0; sweep < kSweeps; ++sweep) {
        for (auto light = _lights.rbegin(); light != _lights.rend(); ++light) {
            (*light)->SetTrigger("Short");
            co_await Seconds(kHighLight);
        }
        co_await Seconds(kBetweenSweeps);
    }
    for (const auto& light : _lights)
        light->SetTrigger("Long");
    co_await Seconds(kAllLights);
}

Step PuzzleLuckyBucksView::Spin(const LuckyBucksResult* result, bool isLast) {
    _turns.clear();
    for (const auto& [reel, stop] : result->StopIndexs) {
        _turns.push_back(Start(Turn(reel, stop)));
        co_await Seconds(kBetweenStarts);
    }
    if (!result->StopIndexs.begin()->second.IsHype) { // the only one that is left
        AudioManager::PlaySound(AudioType::M65_BucksReelSpin, /*loop=*/true);
        co_await Seconds(kStartStopSpin);
    }
    for (const auto& [reel, stop] : result->StopIndexs) {
        if (stop.IsHype)
            co_await HoldBreath(reel);
        else
            co_await Seconds(_config->BucksReelStopInterval);
        _bucksReel[reel]->Stop(BillAt(stop));
        if (BillAt(stop) >= kGreatBill)
            co_await Seconds(kAfterGreatBill);
    }
    co_await Until([this] { return CountTurning() == 0; });
    AudioManager::StopSound(AudioType::M65_BucksReelSpin);
    if (result->IsWin) {
        if (!isLast)
            ShowSpinsNum(result->LastSpinTime);
        _spinsEffect->SetTrigger("Show");
        AudioManager::PlaySound(AudioType::M65_ResetSpins);
    }
    co_await Seconds(result->IsWin ? kAfterBills : kAfterBlanks);
}

Step PuzzleLuckyBucksView::Turn(int reel, LyckyBucksReelResult stop) {
    co_await _bucksReel[reel]->Spin(stop.IsHype ? kHypeRoll : kNormalRoll);
    const int bill = BillAt(stop);
    if (stop.IsHype) {
        AudioManager::StopSound(AudioType::M65_BucksReelHypeSpin);
        AudioManager::FadeBackGroundMusicVolumeToTarget(1, kDarken);
        Start(DarkenOthers(reel, kDark, 1));
    }
    _lights[reel]->SetTrigger(bill > 0 ? "Win" : "Off");
    if (bill == 0) {
        AudioManager::PlaySound(AudioType::M65_BucksNoWin);
        co_return;
    }
    const auto tier =
        std::ranges::count_if(_config->LuckyBucksCoinWinRadio, [&](int least) { return bill >= least; });
    AudioManager::PlaySound(ListUtility::GetOrLast(kWinSounds, static_cast<int>(tier)));
    _prizeEffects->Celebrate(static_cast<float>(bill), _bucksReel[reel]->GetNode());
}

// Only this one turns on, in the light.
Step PuzzleLuckyBucksView::HoldBreath(int reel) {
    co_await Until([this] { return CountTurning() == 1; });
    AudioManager::StopSound(AudioType::M65_BucksReelSpin);
    AudioManager::PlaySound(AudioType::M65_BucksReelHypeSpin, /*loop=*/true);
    AudioManager::FadeBackGroundMusicVolumeToTarget(kQuietMusic, kDarken);
    _lights[reel]->SetTrigger("Hype");
    co_await DarkenOthers(reel, 1, kDark);
    co_await Seconds(kHypeSpin);
}

Step PuzzleLuckyBucksView::DarkenOthers(int reel, float from, float to) {
    co_await Tween(kDarken, Ease::InOutSine, [this, reel, from, to](float share) {
        const float brightness = from + (to - from) * share;
        _surroundings->brightness = brightness;
        for (int other = 0; other < std::ssize(_bucksReel); ++other)
            _bucksReel[other]->GetNode().brightness = other == reel ? 1 : brightness;
    });
}

int PuzzleLuckyBucksView::BillAt(const LyckyBucksReelResult& stop) const {
    return _config->BuckSymbols[stop.StopIndex];
}

std::ptrdiff_t PuzzleLuckyBucksView::CountTurning() const {
    return std::ranges::count_if(_turns, &StepHandle::IsRunning);
}

void PuzzleLuckyBucksView::ShowSpinsNum(int left) {
    for (int lamp = 0; lamp < std::ssize(_spinsNum); ++lamp)
        _spinsNum[lamp]->SetActive(lamp < left);
}
