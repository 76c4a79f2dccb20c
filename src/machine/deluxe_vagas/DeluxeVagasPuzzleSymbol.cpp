#include "machine/deluxe_vagas/DeluxeVagasPuzzleSymbol.h"

#include "core/features/M81Utility.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/deluxe_vagas/BonusBetLabel.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(DeluxeVagasPuzzleSymbol)

namespace {

constexpr float kDim = 0.5f; // brightness of the label while others win

} // namespace

void DeluxeVagasPuzzleSymbol::Fresh(const CoreSymbol&, int reelIndex, bool) {
    _curCoreSymbol =
        _coreSpinResult->GetStopSymbol(reelIndex, _symbolIndex - _coreSpinResult->Stops[reelIndex]);
    if (_curCoreSymbol.Data->symbolType == SymbolType::Volatile) // it only passes
        _curCoreSymbol.Data = &RollPassingSymbol();
    ShowPicture(*_curCoreSymbol.Data);
    if (!_label && M81Utility::IsMatchBonusOrWild(_curCoreSymbol))
        InitLabel();
    if (_label)
        _label->Show(_curCoreSymbol, _coreSpinResult->BetAmount);
    ChangeBlurEffect(true);
}

// On the picture: blurred symbols have none, and it jumps with it.
void DeluxeVagasPuzzleSymbol::InitLabel() {
    _label = UIUtility::CreateObj("Game/M81/BonusBet", &_image->GetNode())->Get<BonusBetLabel>();
    MachineController::Instance().ChangeBetAmountHandle.Add(this, &DeluxeVagasPuzzleSymbol::OnBetChange);
}

void DeluxeVagasPuzzleSymbol::OnBetChange() {
    _label->Show(_curCoreSymbol, MachineController::Instance().GameData().BetAmount());
}

void DeluxeVagasPuzzleSymbol::ShowWin(WinType type, bool shouldRespin) {
    if (M81Utility::IsMatchBonusOrWild(_curCoreSymbol))
        AudioManager::PlaySound(MachineController::Instance().BasicConfig().BonusBetAudio);
    PuzzleSymbolBase::ShowWin(type, shouldRespin);
}

void DeluxeVagasPuzzleSymbol::StartWinNotMatchEffect() {
    PuzzleSymbolBase::StartWinNotMatchEffect();
    if (_label)
        _label->GetNode().brightness = kDim;
}

void DeluxeVagasPuzzleSymbol::EndWinNotMatchEffect() {
    PuzzleSymbolBase::EndWinNotMatchEffect();
    if (_label)
        _label->GetNode().brightness = 1;
}
