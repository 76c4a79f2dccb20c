/*
 * Draws the content of one scroll at a time and adds up the scrolls of a game. A pick is first
 * tried as further picks with a prize, then as a doubling, and otherwise becomes a plain prize.
 * The game's progress is not stored here: the caller passes in the number of picks made and
 * whether one has doubled, and keeps the results for the final sum. Init must have run before a
 * scroll is drawn.
 */
#include "core/features/CoreTapScroll.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/SmallGameConfigs.h"
#include "framework/LogUtility.h"
#include "utility/ListUtility.h"
#include "utility/NumberText.h"

void CoreTapScroll::Init(CoreMachine& machine) {
    _machine = &machine;
    _basicConfig = machine.Config().GetSmallGameConfig<TapBoxConfig>(::SmallGameState::TapBox);
}

std::optional<TapScrollResult> CoreTapScroll::StartTapGame(int curTime, bool doubled) {
    const RTPCtrlManager& control = RTPCtrlManager::Instance();
    // Decides yes or no with the round's generator, while drawIndex uses the machine's roller.
    // Exchanging them would change the sequence of draws in both.
    const auto isDrawn = [&](const std::vector<float>& normal, const std::vector<float>& lucky) {
        const std::vector<float>& rates = control.SelectBonusTable(normal, lucky);
        return _machine->RoundRoller().NextFloat() < ListUtility::GetOrLast(rates, curTime);
    };
    const auto drawIndex = [&](const std::vector<float>& normal, const std::vector<float>& lucky) {
        return RollHelper(control.SelectBonusTable(normal, lucky)).RollIndex(_machine->Roller());
    };
    const TapBoxConfig& config = *_basicConfig;

    if (isDrawn(config.TapScrollNormalStepRate, config.TapScrollLuckyStepRate)) {
        const int index = drawIndex(config.TapScrollNormalStepKindRate, config.TapScrollLuckyStepKindRate);
        // Without a valid kind the pick yields a default result, with no prize and no further
        // picks.
        if (index < 0)
            return TapScrollResult();
        const auto [step, bet] = config.TapScrollStepKind[index];
        return TapScrollResult{TapScrollBonus::StepAndRate, static_cast<float>(bet), step};
    }
    // Once a scroll has doubled, the condition stops before the draw, so no random number is used
    // for it.
    if (!doubled && isDrawn(config.TapScrollNormalDoubleRate, config.TapScrollLuckyDoubleRate))
        return TapScrollResult{TapScrollBonus::Double};
    const int index = drawIndex(config.TapScrollNormalBetRate, config.TapScrollLuckyBetRate);
    if (index < 0) {
        LogUtility::LogError("Something is wrong when tap scroll");
        return std::nullopt;
    }
    return TapScrollResult{TapScrollBonus::Bet, config.TapScrollBetRate[index]};
}

std::uint64_t
CoreTapScroll::GetWinAmount(std::span<const TapScrollResult> results, std::uint64_t normalizedBet) {
    std::uint64_t prize = 0;
    for (const TapScrollResult& result : results)
        prize += normalizedBet * static_cast<std::uint64_t>(result.bet);
    // Doubling is applied after the sum, so it also counts for prizes picked later. At a bet of
    // 100, prizes of 2.5 and 3 with one doubling pay (200 + 300) * 2 = 1000.
    const bool isDoubled = std::ranges::count(results, TapScrollBonus::Double, &TapScrollResult::bonus) > 0;
    return isDoubled ? prize * 2 : prize;
}

std::string CoreTapScroll::GetCustomData(std::span<const TapScrollResult> results) {
    std::string text;
    for (const TapScrollResult& result : results) {
        switch (result.bonus) {
        case TapScrollBonus::Step:
            text += "+1";
            break;
        case TapScrollBonus::Double:
            text += "Double";
            break;
        case TapScrollBonus::Bet:
            text += NumberText::Write(result.bet);
            break;
        case TapScrollBonus::StepAndRate:
            text += NumberText::Write(result.step) + "-" + NumberText::Write(result.bet);
            break;
        }
        text += ":";
    }
    return text;
}

std::optional<MachineTestIndieGameResult>
CoreTapScroll::SimulateUserPlay(CoreMachine&, std::uint64_t betAmount) {
    std::vector<TapScrollResult> results;
    bool isDoubled = false;
    // Every round uses up one pick and may add more: with 3 picks left, a scroll with 2 further
    // ones leaves 4. The number of scrolls ends the game even if picks remain.
    for (int time = 0, picks = ScrollStep; picks > 0 && time < TotalButton; ++time, --picks) {
        const std::optional<TapScrollResult> result = StartTapGame(time, isDoubled);
        // A failed draw still costs its pick and its turn, because continue runs the loop's step;
        // the loop therefore ends in any case.
        if (!result)
            continue;
        results.push_back(*result);
        picks += result->step;
        isDoubled |= result->bonus == TapScrollBonus::Double;
    }
    return MachineTestIndieGameResult{GetWinAmount(results, betAmount), GetCustomData(results)};
}
