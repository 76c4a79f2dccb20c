#include "machine/presentation/JackpotCheckBehaviour.h"

#include "core/features/JackpotManagerNew.h"
#include "core/spin/CoreMachine.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "shell/widgets/JackpotScore.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(JackpotCheckBehaviour, FIELD(_scores), FIELD(_boards), FIELD(_tip), FIELD(_tipText))

namespace {

constexpr float kDark = 0.4f;
constexpr float kTipStayTime = 2; // seconds

bool CanWinJackpot() {
    const MachineController& machine = MachineController::Instance();
    JackpotManagerNew& jackpots = JackpotManagerNew::Instance();
    return jackpots.IsOldJackpot(machine.Name())
        ? machine.GameData().BetAmount() >= machine.BasicConfig().JackpotMinBet
        : jackpots.CanTrigJackPot(machine.Name());
}

} // namespace

void JackpotCheckBehaviour::Init() {
    const MachineController& machine = MachineController::Instance();
    for (const auto& score : _scores)
        score->Show(machine.Name());
    EnableJackpot(CanWinJackpot());
    _tip->SetActive(false);
    TovrelEventManager::instance().AddListener(this, &JackpotCheckBehaviour::OnNumberChange);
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
    if (machine.BasicConfig().JackpotMinBet <= machine.GameData().MinBetAmount())
        return; // every bet can win it
    _showTip.Stop();
    _showTip = Start(ShowTip(isJackpot));
}

Step JackpotCheckBehaviour::ShowTip(bool isJackpot) {
    const std::uint64_t minBet = MachineController::Instance().BasicConfig().JackpotMinBet;
    _tipText->text = isJackpot
        ? "THIS BET CAN WIN THE JACKPOT"
        : "BET " + StringUtility::ConvertDigitalULongToString(minBet) + " TO PLAY FOR THE JACKPOT";
    _tip->SetActive(true);
    _tip->alpha = 1;
    _tip->SetScale({0.8f, 0.8f, 1});
    co_await ScaleTo(_tip, {1, 1, 1}, 0.25f, Ease::OutBack);
    co_await Seconds(kTipStayTime);
    co_await FadeTo(_tip, 0, 0.25f);
    _tip->SetActive(false);
}
