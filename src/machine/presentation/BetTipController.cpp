/*
 * Builds the registered bet tips into the open machine and lets at most one of them speak at each
 * occasion. Registered kinds last across visits, while the live tips are made anew on entering.
 * Entering, spins and the machine's bet events all end in ShowBetTips, which relies on the order
 * that CreateTip keeps.
 */
#include "machine/presentation/BetTipController.h"

#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/BetTipsBase.h"
#include "machine/presentation/MachineBarBase.h"
#include "utility/ListUtility.h"

void BetTipController::Init() {
    RegisteBetTip({"Map/Tip/BetTips", 0});
    RegisteBetTip({"Map/Tip/CollectCardBetTip", 0});
    MachineController::Instance().EnterMachineEventHandle.Add(
        this, [this](const std::string&, CoreMachine&) { OnEnterMachineCallback(); });
    TovrelEventManager::instance().AddListener(this, &BetTipController::OnSpinCallback);
}

void BetTipController::RegisteBetTip(const BetTipsBaseMsg& tip) {
    // Path and level are compared together, so the same path with another level counts as a new
    // tip.
    if (ListUtility::Contains(_registedTips, tip))
        return;
    _registedTips.push_back(tip);
    if (MachineController::Instance().View())
        CreateTip(tip);
}

void BetTipController::OnEnterMachineCallback() {
    // Comes before the check for a view, so that a simulation doesn't keep the tips of the last
    // visit.
    _liveTips.clear();
    MachineController& machine = MachineController::Instance();
    if (!machine.View()) // a simulation
        return;
    for (const BetTipsBaseMsg& tip : _registedTips)
        CreateTip(tip);
    ShowBetTips(ShowTipsType::EnterMachine);
    machine.NoChangeBetAmountHandle.Add(this, [this] { ShowBetTips(ShowTipsType::BetUnChange); });
    machine.ChangeBetAmountHandle.Add(this, [this] { ShowBetTips(ShowTipsType::BetChanged); });
    machine.ShowBetUnlockedTipHandler.Add(this, [this] { ShowBetTips(ShowTipsType::BetUnlock); });
}

void BetTipController::OnSpinCallback(const SpinEvent&) {
    ShowBetTips(ShowTipsType::Spin);
}

void BetTipController::CreateTip(const BetTipsBaseMsg& kind) {
    engine::Node* parent = MachineController::Instance().View()->MachineBar().GetTipsParent();
    engine::Node* view = UIUtility::CreateObj(kind.TipPath, parent);
    if (!view)
        return;
    // Finds the first tip of a strictly lower level, so equal levels keep the order of their
    // registration. Into levels 2, 1, 0 a new 1 goes before the 0.
    const auto isLower = [&kind](const LiveTip& other) { return other.level < kind.TipLevel; };
    _liveTips.insert(std::ranges::find_if(_liveTips, isLower), {kind.TipLevel, view->Get<BetTipsBase>()});
}

void BetTipController::ShowBetTips(ShowTipsType occasion) {
    // All are closed before one is asked, or the tip of the last occasion could stay beside the
    // new one.
    for (const LiveTip& live : _liveTips) {
        if (live.tip)
            live.tip->CloseBetTip();
    }
    for (const LiveTip& live : _liveTips) {
        if (live.tip && live.tip->ShowBetTip(occasion))
            return;
    }
}
