/*
 * Keeps the boards bright or dark by whether the current bet can win the jackpot. Init shows the
 * scores, sets the first state, creates the tip and may lead to an offer; from then on
 * OnNumberChange repeats the check whenever the bet changes. Both rely on CanWinJackpot, while the
 * offer also asks CanRaiseBet.
 */
#include "machine/presentation/JackpotCheckBehaviour.h"

#include "assets/MachineViews.h"
#include "config/BetUnlockSettingConfig.h"
#include "core/features/JackpotManagerNew.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/presentation/JackpotSelectBehaviour.h"
#include "machine/presentation/JackpotTipBehaviour.h"
#include "ui/widgets/JackpotScore.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

using namespace engine;

COMPONENT_TYPE(JackpotCheckBehaviour, FIELD(_scores), FIELD(_boards))

namespace {

constexpr float kDark = 0.4f;

bool CanWinJackpot() {
    const MachineController& machine = MachineController::Instance();
    JackpotManagerNew& jackpots = JackpotManagerNew::Instance();
    // For an old jackpot the bet alone decides, and the minimum itself is enough: with a minimum
    // of 500, a bet of 500 can win and 499 can't. For the others the manager answers.
    return jackpots.IsOldJackpot(machine.Name())
        ? machine.GameData().BetAmount() >= machine.BasicConfig().JackpotMinBet
        : jackpots.CanTrigJackPot(machine.Name());
}

// What the player's level doesn't allow is no offer.
bool CanRaiseBet() {
    const MachineController& machine = MachineController::Instance();
    const auto level = static_cast<int>(UserBasicData::Instance().UserLevel().Level);
    const std::uint64_t highest = BetUnlockSettingConfig::Instance().GetMaxBet(machine.Name(), level);
    // If the level allows bets up to 300 and the jackpot asks for 500, there is no offer.
    return machine.CanChangeBet() && highest >= machine.BasicConfig().JackpotMinBet;
}

} // namespace

void JackpotCheckBehaviour::Init() {
    const MachineController& machine = MachineController::Instance();
    const BasicConfig& basic = machine.BasicConfig();
    for (const auto& score : _scores)
        score->Show(machine.Name());
    const bool isJackpot = CanWinJackpot();
    EnableJackpot(isJackpot);
    if (!basic.JackpotTips.empty()) {
        // _tip stays null without a name in the config or if no node comes back, and
        // OnNumberChange checks for that.
        if (Node* tip = UIUtility::CreateMachineAsset(basic.JackpotTips, machine.Name(), &GetNode())) {
            _tip = tip->Get<JackpotTipBehaviour>();
            _tip->Init();
        }
    }
    if (!isJackpot && !basic.JackpotSelect.empty())
        FrameTimer::WaitForFrame(*this, OfferBet); // an open round may be about to go on
    TovrelEventManager::instance().AddListener(this, &JackpotCheckBehaviour::OnNumberChange);
}

void JackpotCheckBehaviour::OfferBet() {
    if (CanRaiseBet())
        UIManager::Instance().ShowPopup<JackpotSelectBehaviour>(
            MachineController::Instance().BasicConfig().JackpotSelect);
}

void JackpotCheckBehaviour::EnableJackpot(bool isJackpot) {
    _boards->brightness = isJackpot ? 1 : kDark;
}

void JackpotCheckBehaviour::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType != NumberChangeEventType::Type_BetAmount)
        return;
    const bool isJackpot = CanWinJackpot();
    EnableJackpot(isJackpot);
    const MachineController& machine = MachineController::Instance();
    // With a lowest bet of 100 and a jackpot minimum of 500, each change of bet shows a tip; with
    // a minimum of 100 none does.
    if (_tip && machine.BasicConfig().JackpotMinBet > machine.GameData().MinBetAmount()) // else every bet can
        _tip->ShowTip(isJackpot ? JackpotTipType::JackpotCanPlay : JackpotTipType::LeastBet);
}
