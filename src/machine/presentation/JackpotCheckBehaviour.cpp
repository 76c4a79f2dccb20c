#include "machine/presentation/JackpotCheckBehaviour.h"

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

} // namespace

void JackpotCheckBehaviour::Init() {
    const MachineController& machine = MachineController::Instance();
    for (const auto& score : _scores)
        score->Show(machine.Name());
    EnableJackpot(machine.GameData().BetAmount() >= machine.BasicConfig().JackpotMinBet);
    _tip->SetActive(false);
    TovrelEventManager::instance().AddListener(this, &JackpotCheckBehaviour::OnNumberChange);
}

void JackpotCheckBehaviour::EnableJackpot(bool isJackpot) {
    _boards->brightness = isJackpot ? 1 : kDark;
}

void JackpotCheckBehaviour::OnNumberChange(const NumberChangeEvent& event) {
    const MachineController& machine = MachineController::Instance();
    const std::uint64_t minBet = machine.BasicConfig().JackpotMinBet;
    if (event.EventType != NumberChangeEventType::Type_BetAmount ||
        minBet <= machine.GameData().MinBetAmount())
        return;
    const bool isJackpot = event.CurValue >= minBet;
    EnableJackpot(isJackpot);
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
