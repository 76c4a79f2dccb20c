/*
 * Shows a machine's jackpot and the bet it belongs to, asking JackpotManagerNew again once the
 * world's clock has gone on by 1. The player's own bet comes first; it is lowered or raised by
 * tens until bet and amount suit a fixed number of digits.
 */
#include "lobby/machines/JackpotMachineNewPanel.h"

#include "core/features/JackpotManagerNew.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/MathUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(JackpotMachineNewPanel, FIELD(BonusDigits), FIELD(_bet))

void JackpotMachineNewPanel::Init(const std::string& machine) {
    _machineName = machine;
    UpdateJackpot();
}

void JackpotMachineNewPanel::OnFrame() {
    if (World::Current().clock.Time() >= _updateTime)
        UpdateJackpot();
}

void JackpotMachineNewPanel::UpdateJackpot() {
    _updateTime = World::Current().clock.Time() + 1;
    JackpotManagerNew& jackpots = JackpotManagerNew::Instance();
    const std::uint64_t basicBet = jackpots.GetBasicBet(_machineName);
    const auto jackpot = [&](std::uint64_t bet) {
        return static_cast<std::int64_t>(jackpots.GetShownReward(_machineName, JackpotPoolType::None, bet));
    };
    std::uint64_t bet = std::max<std::uint64_t>(UserDeviceLocalData::Instance().BetNumber, basicBet);
    // With a bet of 5000, a basic bet of 100 and jackpots that stay too long, this tries 500 and
    // then stops at 100, the floor.
    while (MathUtility::Digits_IfChain(jackpot(bet)) > BonusDigits && bet > basicBet)
        bet = std::max(bet / 10, basicBet); // lower ones win no less
    const std::int64_t amount = jackpot(bet);
    GetNode().Get<Text>()->text =
        StringUtility::ConvertDigitalULongToString(MathUtility::LimitDigits(amount, BonusDigits));
    // With BonusDigits at 9, an amount of 7 digits multiplies the named bet by 100; a full one
    // leaves it alone.
    for (int digits = MathUtility::Digits_IfChain(amount); digits < BonusDigits; ++digits)
        bet *= 10;
    _bet->text = "AT A BET OF " + StringUtility::ConvertDigitalULongToString(bet);
}
