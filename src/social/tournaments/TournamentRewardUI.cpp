#include "social/tournaments/TournamentRewardUI.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TextExtension.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "social/rules/TournamentManagerNew.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/UIManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    TournamentRewardUI, FIELD(Num), FIELD(Coins), FIELD(TextAnimationTime), OPERATION(OnCollectButtonDown))

namespace {

constexpr float kCountCredits = 1; // seconds

bool IsTimeForIt() {
    const MachineController& machine = MachineController::Instance();
    const ScenesController& scenes = ScenesController::Instance();
    if (scenes.IsAsyncLoading() || WindowManager::Instance().IsThereOpeningWindow())
        return false;
    return machine.IsPlaying()
        ? machine.State == MachineState::Idle && !machine.View()->Effect().IsShowingSpecialWinEffect()
        : scenes.IsInMainMapScene();
}

} // namespace

void TournamentRewardUI::TryShowTournamentReward() {
    if (!TournamentManagerNew::Instance().PendingReward() || !IsTimeForIt())
        return;
    UIManager::Instance().ShowPopup<TournamentRewardUI>("Tournament/RewardUI");
}

void TournamentRewardUI::OnStart() {
    SetBackAction([this] { OnCollectButtonDown(); });
    TovrelEventManager::instance().AddListener(this, &TournamentRewardUI::OnUserDataLoad);
}

void TournamentRewardUI::Show() {
    PopUpControler::Show();
    if (const RewardInfor* reward =
            TournamentManagerNew::Instance().PendingReward()) // testers look without one
        SetValue(reward->Rank, reward->Coins);
    AudioManager::PlaySound(AudioType::TournamentCollect);
    if (PuzzleMachine* machine = MachineController::Instance().View())
        machine->SetSpinMode(SpinMode::Normal);
}

void TournamentRewardUI::SetValue(int rank, std::uint64_t coins) {
    Num->text = StringUtility::ToOrdinal(rank);
    Start(TextExtension::IETickNumber(0, coins, TextAnimationTime, [this](std::uint64_t shown) {
        Coins->text = StringUtility::FormatNumberStringWithComma(shown);
    }));
}

// Of another player, or of this one from another device, who may have had the prize there. While the window
// fades away, another one may be open.
void TournamentRewardUI::OnUserDataLoad(const UserDataLoadEvent&) {
    if (WindowManager::Instance().IsOpeningOrWaiting(_info))
        Close();
}

void TournamentRewardUI::OnCollectButtonDown() {
    TournamentManagerNew::Instance().Reward();
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kCountCredits, -1});
    Close();
}
