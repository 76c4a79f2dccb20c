/*
 * Draws the prizes of all taps ahead and then only moves an index through them as the player opens
 * boxes. CalculateAllRoundResult needs the config that Init stores, and the other methods read the
 * list that it fills. The whole prize is summed from that list, whether or not the boxes have been
 * opened.
 */
#include "core/features/CoreTapBox.h"

#include "core/features/CorePlayModuleTapBox.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/ListUtility.h"
#include "utility/NumberText.h"

#include <numeric>

void CoreTapBox::Init(CoreMachine& machine) {
    _basicConfig = machine.Config().GetSmallGameConfig<TapBoxConfig>(SmallGameState);
    _prizeMoment = CorePlayModuleTapBox::PrizeMoment(machine.Config().BasicConfig);
}

void CoreTapBox::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t /*betAmount*/) {
    Reset();
    const std::size_t boxes = _basicConfig->IsEndWhenAllBoxOpen ? TapBoxTotalBoxNum() : 0; // 0 for no end
    // The empty box stays in the list as its last entry. With an end at 3 boxes, the ratios 2, 5,
    // 1 stop by count, while 2, 0 stop at the empty box.
    do
        _winRatios.push_back(GenerateWinRatio(machine.Roller(), _winRatios.size()));
    while (_winRatios.back() > 0 && (boxes == 0 || _winRatios.size() < boxes));
}

float CoreTapBox::GenerateWinRatio(IRandomGenerator& roller, std::size_t tapIndex) const {
    const RTPCtrlManager& control = RTPCtrlManager::Instance();
    const std::vector<float>& wins =
        control.SelectBonusTable(_basicConfig->TapBoxWinProbsOfNormal, _basicConfig->TapBoxWinProbsOfLucky);
    // A draw at or above the chance gives an empty box. Only a filled one needs the second draw
    // below, which chooses its ratio.
    if (roller.NextFloat() >= ListUtility::GetOrLast(wins, tapIndex))
        return 0;
    const RollHelper ratios(control.SelectBonusTable(
        _basicConfig->TapBoxRatioProbsOfNormal, _basicConfig->TapBoxRatioProbsOfLucky));
    return _basicConfig->TapBoxWinRatios[ratios.FetchAnyIndex(roller.NextFloat())];
}

void CoreTapBox::Reset() {
    _winRatios.clear();
    _tapIndex = 0;
}

std::optional<MachineTestIndieGameResult>
CoreTapBox::SimulateUserPlay(CoreMachine&, std::uint64_t betAmount) {
    return MachineTestIndieGameResult{GetWinAmout(betAmount), GetRatioCustomData(":")};
}

MachineTestIndieGameResult CoreTapBox::TakePrize(CoreMachine&, std::uint64_t betAmount) {
    return {GetWinAmout(betAmount), GetRatioCustomData(",")};
}

float CoreTapBox::FetchWinRatio() {
    return IsEnd() ? 0 : _winRatios[_tapIndex++];
}

float CoreTapBox::CurWinRatio() const {
    // Sums only the opened boxes: with ratios 2 and 5 and one tap made, the result is 2.
    return std::accumulate(
        _winRatios.begin(), _winRatios.begin() + static_cast<std::ptrdiff_t>(_tapIndex), 0.0f);
}

int CoreTapBox::TapBoxTotalBoxNum() const {
    return _basicConfig->TapBoxTotalBoxNum;
}

double CoreTapBox::TotalWinRatio() const {
    return std::accumulate(_winRatios.begin(), _winRatios.end(), 0.0);
}

std::uint64_t CoreTapBox::GetWinAmout(std::uint64_t normalizedBet) const {
    // Fractions of a credit are cut once, after summing. Ratios 0.5 and 1.25 at a bet of 3 make
    // 5.25, which pays 5.
    return static_cast<std::uint64_t>(TotalWinRatio() * static_cast<double>(normalizedBet));
}

std::string CoreTapBox::GetRatioCustomData(std::string_view delimitor) const {
    std::string text;
    for (const float ratio : _winRatios)
        text.append(text.empty() ? "" : delimitor).append(NumberText::Write(ratio));
    return text;
}
