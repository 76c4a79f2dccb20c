/*
 * Writes the amount into a sentence and starts a timer that closes the window.
 */
#include "ui/windows/MaxBetTipsPopUp.h"

#include "engine/view/Text.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(MaxBetTipsPopUp, FIELD(tipsRoot), FIELD(_maxBetAmount))

namespace {

constexpr double kStaySeconds = 3;

} // namespace

void MaxBetTipsPopUp::ShowTips(std::uint64_t maxBet) {
    _maxBetAmount->text = "You are about to bet <color=#FAE66A>" +
        StringUtility::ConvertDigitalULongToString(maxBet) + "</color> Coins";
    Start(CloseLater());
}

Step MaxBetTipsPopUp::CloseLater() {
    // The wait is a step, so ShowTips returns at once and the window is closed three seconds
    // later.
    co_await Seconds(kStaySeconds);
    Close();
}
