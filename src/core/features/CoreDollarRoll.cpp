/*
 * Rolls ladders of bills and works out what they pay. TryRollBet first draws the number of steps,
 * then the first bill, lets GetNextBet climb from there, and may end with a doubling. No ladder is
 * kept here: the caller holds it and passes it to TakeOffer. Init has to come before any roll.
 */
#include "core/features/CoreDollarRoll.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/ListUtility.h"

namespace {

constexpr int kMostSteps = 9;

// How often the board has a bill.
int GetBetValidCount(int bill) {
    return bill == 100 || bill == 1000 ? 1 : 2;
}

bool IsBetFull(const std::vector<int>& bets, int bill) {
    return std::ranges::count(bets, bill) >= GetBetValidCount(bill);
}

} // namespace

void CoreDollarRoll::Init(CoreMachine& machine) {
    _machine = &machine;
    _basicConfig = machine.Config().GetSmallGameConfig<DollarRollConfig>(SmallGameState);
}

// A count of 0 or 1 leaves a single bill. With 4, the loop adds steps two and three, and the
// fourth is either the doubling or one more bill. A climb past the top adds nothing, so the ladder
// can be shorter than the count.
DollarRollResult CoreDollarRoll::TryRollBet() const {
    const DollarRollConfig& config = *_basicConfig;
    const RTPCtrlManager& control = RTPCtrlManager::Instance();
    const int count = TryGetBetCount();
    const int first = Draw(
        control.SelectBonusTable(config.DollarRollFirstPossibility, config.LuckyDollarRollFirstPossibility));
    std::vector<int> bets{config.DollarRollRatios[first]};
    for (int step = 2; step < count; ++step)
        GetNextBet(bets);
    if (count < 2)
        return {bets};
    const auto& doubles = control.SelectBonusTable(
        config.FinalDollarRollDoublePossibility, config.LuckyFinalDollarRollDoublePossibility);
    if (_machine->RoundRoller().NextFloat() < ListUtility::GetOrLast(doubles, count - 1))
        bets.push_back(DollarRollResult::kDouble);
    else
        GetNextBet(bets);
    return {bets};
}

// The first draw that fails ends the count: chances 0.9 and 0.5 with draws 0.3 and 0.7 give 1.
int CoreDollarRoll::TryGetBetCount() const {
    const std::vector<float>& chances = _basicConfig->DollarRollStopPossibility; // to go on
    int count = 0;
    while (count < kMostSteps && _machine->RoundRoller().NextFloat() < ListUtility::GetOrLast(chances, count))
        ++count;
    return count;
}

int CoreDollarRoll::Draw(const std::vector<float>& chances) const {
    return RollHelper(chances).FetchAnyIndex(_machine->Roller().NextFloat());
}

// Some steps up, and one more if the board has no such bill left. At the top the ladder ends.
void CoreDollarRoll::GetNextBet(std::vector<int>& bets) const {
    const auto& levels = RTPCtrlManager::Instance().SelectBonusTable(
        _basicConfig->DollarRollLevelUpPossibility, _basicConfig->LuckyDollarRollLevelUpPossibility);
    // Keeps the order of the levels, so that the drawn index also fits them.
    std::vector<float> chances;
    for (const auto& [level, chance] : levels)
        chances.push_back(chance);
    const std::vector<int>& bills = _basicConfig->DollarRollRatios;
    // With bills 1, 2, 5, 10, a last bill of 2 and a level of 2 lead to 10. If 10 were full, the
    // place would be past the end and nothing would be added.
    auto place =
        std::ranges::find(bills, bets.back()) - bills.begin() + (levels.begin() + Draw(chances))->first;
    // One step is enough while levels are not negative and bills differ, as no bill beyond the
    // last one is in the ladder yet.
    if (place < std::ssize(bills) && IsBetFull(bets, bills[place]))
        ++place;
    if (place < std::ssize(bills))
        bets.push_back(bills[place]);
}

// The doubling applies to the sum so far, which is why it has to come last: 5, 10, kDouble give
// 30.
std::uint64_t CoreDollarRoll::TakeOffer(const DollarRollResult& result) {
    std::uint64_t sum = 0;
    for (const int bill : result.Bets)
        sum = bill == DollarRollResult::kDouble ? sum * 2 : sum + bill;
    return sum;
}

std::uint64_t CoreDollarRoll::BetFactor() const {
    std::uint64_t factor = 1;
    for (const CoreSymbol& symbol : _machine->SpinResult()->SymbolList)
        factor *= symbol.GetBonusPayMultiplier();
    return factor;
}

std::optional<MachineTestIndieGameResult>
CoreDollarRoll::SimulateUserPlay(CoreMachine&, std::uint64_t betAmount) {
    DollarRollResult result = TryRollBet();
    // The first roll counts too, so at most three more follow.
    for (int roll = 1; roll < kMostRolls && result.Bets.size() == 1; ++roll)
        result = TryRollBet();
    std::string course;
    for (const int bill : result.Bets)
        course +=
            (course.empty() ? "" : "~") + (bill == DollarRollResult::kDouble ? "X2" : std::to_string(bill));
    return MachineTestIndieGameResult{betAmount * BetFactor() * TakeOffer(result), course};
}
