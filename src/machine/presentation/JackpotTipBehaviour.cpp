/*
 * Shows one of two tips for a moment. Init writes the minimum bet and hides the node; ShowTip
 * picks the tip, shows the node and starts Stay, which hides it again.
 */
#include "machine/presentation/JackpotTipBehaviour.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    JackpotTipBehaviour, FIELD(_minBet), FIELD(_leastBetTip), FIELD(_jackpotCanPlayTip), FIELD(_tipStayTime))

void JackpotTipBehaviour::Init() {
    const std::uint64_t bet = MachineController::Instance().BasicConfig().JackpotMinBet;
    _minBet->text = "BET " + StringUtility::ConvertDigitalULongToString(bet) + " TO PLAY FOR THE JACKPOT";
    GetNode().SetActive(false);
}

void JackpotTipBehaviour::ShowTip(JackpotTipType type) {
    _leastBetTip->SetActive(type == JackpotTipType::LeastBet);
    _jackpotCanPlayTip->SetActive(type == JackpotTipType::JackpotCanPlay);
    GetNode().SetActive(true);
    // An earlier Stay still running would fade and hide the new tip too soon.
    _stay.Stop();
    _stay = Start(Stay());
}

Step JackpotTipBehaviour::Stay() {
    // The last fade has left the alpha at 0, or in between if it was stopped.
    GetNode().alpha = 1;
    GetNode().SetScale({0.8f, 0.8f, 1});
    co_await ScaleTo(&GetNode(), {1, 1, 1}, 0.25f, Ease::OutBack);
    co_await Seconds(_tipStayTime);
    co_await FadeTo(&GetNode(), 0, 0.25f);
    GetNode().SetActive(false);
}
