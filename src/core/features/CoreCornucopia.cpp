/*
 * Works out a whole cornucopia game when it begins, before the player has chosen anything. The
 * number of bonus symbols decides between one series of free spins for each option and a single
 * jackpot. Spins come from the machine, while the chance to enter, the extra ratios and the
 * jackpot are drawn from seeds in the machine's records. Init must come first, as the calculation
 * reads the configuration kept there.
 */
#include "core/features/CoreCornucopia.h"

#include "core/features/JackpotManagerNew.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/LCG.h"

namespace {

constexpr int kBonusesForMore = 3;     // during free spins
constexpr int kMostFreeSpins = 32'767; // also where each one wins more
// Chances per option in FreeSpinRadioProb, which holds them one option after another; the last of
// each four stands for the greatest ratio.
constexpr int kRatiosOfOption = 4;

// What has a generator of its own, beside the machine's.
constexpr const char *kCanEnterFreeGame = "_CanEnterFreeGame", *kRadioInFreeSpin = "_RadioInFreeSpin",
                     *kFreeGameWinJackpot = "_FreeGameWinJackpot";

int CountBonuses(const CoreSpinResult& result) {
    int count = 0;
    for (int reel = 0; reel < std::ssize(result.ReelSymbolList); ++reel)
        count += CoreCornucopia::CountOnReel(result, reel, SymbolType::Bonus);
    return count;
}

bool HasHorn(const CoreSpinResult& result) {
    return CoreCornucopia::CountOnReel(result, CoreCornucopia::kHornReel, SymbolType::BonusWild) > 0;
}

// Returns a reference into the records, so a seed changed through it is changed there too. The key
// joins the machine's name and the purpose, which gives each machine its own sequences.
std::uint32_t& ExtraSeed(CoreMachine& machine, const char* name) {
    return machine.Records().MachineExtraSeed(machine.Name() + name);
}

float CacluateFloatByExtraSeed(CoreMachine& machine, const char* name) {
    std::uint32_t& seed = ExtraSeed(machine, name);
    return LCG(seed, &seed).NextFloat();
}

} // namespace

bool CoreCornucopia::CheckTriggerCornucopia(CoreMachine& machine, const CoreSpinResult& result) {
    const auto& config = *machine.Config().GetSmallGameConfig<CornucopiaConfig>(::SmallGameState::Cornucopia);
    // The order of the tests matters: a number is drawn only if there is a horn and the bonus
    // count doesn't already decide. Asking again about such a result uses the seed again.
    return HasHorn(result) &&
        (CountBonuses(result) == config.BonusCount ||
         CacluateFloatByExtraSeed(machine, kCanEnterFreeGame) < config.TurnOverCopperSmallGameProb);
}

// The reel isn't checked against the list, so it must exist; looking for the horn thus needs at
// least two reels.
int CoreCornucopia::CountOnReel(const CoreSpinResult& result, int reel, SymbolType type) {
    return static_cast<int>(std::ranges::count_if(result.ReelSymbolList[reel], [type](const auto& symbol) {
        return IsMatchSymbolType(symbol.Data->symbolType, type);
    }));
}

void CoreCornucopia::Init(CoreMachine& machine) {
    _cornucopiaConfig = machine.Config().GetSmallGameConfig<CornucopiaConfig>(SmallGameState);
    for (const char* name : {kCanEnterFreeGame, kRadioInFreeSpin, kFreeGameWinJackpot})
        ExtraSeed(machine, name); // drawn now, if it isn't there: see MachineRecords
}

void CoreCornucopia::Reset() {
    _freeSpinResultsDic.clear();
    _jackpotWinType = CornucopiaJackpotWin::None;
    _jackpotWinAmount = _jackpotPrize = 0;
}

void CoreCornucopia::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) {
    Reset();
    // Any other count means that the game was entered by chance, which leads to a jackpot.
    if (CountBonuses(*machine.SpinResult()) != _cornucopiaConfig->BonusCount) {
        GenerateSmallGameResult(machine, betAmount);
        return;
    }
    const std::vector<int>& options = _cornucopiaConfig->FreeSpinDefaultStep;
    // The options share the machine and the ratio seed, so their order affects what each series
    // gets. The starting number is the key: two options with the same number would leave only the
    // later series.
    for (int option = 0; option < std::ssize(options); ++option)
        _freeSpinResultsDic[options[option]] = GenerateFreeSpins(machine, betAmount, option);
}

std::vector<CornucopiaRoundResult>
CoreCornucopia::GenerateFreeSpins(CoreMachine& machine, std::uint64_t bet, int option) {
    const std::span<const float> chances = _cornucopiaConfig->FreeSpinRadioProb;
    // Option 2, for example, uses the chances at 8 to 11, so the list needs four entries for every
    // option.
    const RollHelper ratios(chances.subspan(option * kRatiosOfOption, kRatiosOfOption));
    std::vector<CornucopiaRoundResult> rounds;
    int total = _cornucopiaConfig->FreeSpinDefaultStep[option];
    // The total can grow within the loop. If a series of 10 wins more at spin 3, it runs to 15,
    // while the round of spin 3 still shows 10 and that of spin 4 shows 15.
    for (int spin = 1; spin <= std::min(total, kMostFreeSpins); ++spin) {
        const auto input = MakeRespinInput(machine, bet);
        input->IsUseSmallGameProb = true;
        CornucopiaRoundResult& round = rounds.emplace_back();
        round.SpinResult = machine.Spin(input);
        round.SpinResult->SmallGameState = SmallGameState;
        round.TotalCount = total;
        round.SpinedTimes = spin;
        if (!HasHorn(*round.SpinResult))
            continue;
        // Exactly three bonus symbols beside the horn add spins and no ratio; with any other
        // number the horn gives a ratio instead.
        if (CountBonuses(*round.SpinResult) == kBonusesForMore) {
            round.IsAddSpendTimes = true;
            total += kMoreFreeSpins;
            continue;
        }
        const int ratio = ratios.FetchAnyIndex(CacluateFloatByExtraSeed(machine, kRadioInFreeSpin));
        // The low ratios of neighbouring options overlap: option 0 reads entries 0 to 2, option 1
        // entries 1 to 3. Index 3 of the draw takes MaxWinRadio for every option.
        round.FreeSpinRadio = ratio == kRatiosOfOption - 1 ? _cornucopiaConfig->MaxWinRadio
                                                           : _cornucopiaConfig->LowWinRadio[option + ratio];
        // The ratio has to be in the result before the win amount is refreshed, or the amount
        // would lack it.
        round.SpinResult->FillMultiLineWinRatio(round.FreeSpinRadio);
        round.SpinResult->RefreshWinAmount();
    }
    return rounds;
}

void CoreCornucopia::GenerateSmallGameResult(CoreMachine& machine, std::uint64_t bet) {
    const RollHelper jackpots = RollHelper::Normalized(_cornucopiaConfig->JackpotWinProb);
    const int index = jackpots.FetchAnyIndex(CacluateFloatByExtraSeed(machine, kFreeGameWinJackpot));
    // None comes first in the enumeration, so index 0 of the chances means Mini and index 3 Grand.
    _jackpotWinType = static_cast<CornucopiaJackpotWin>(index + 1);
    _jackpotWinAmount = JackpotManagerNew::Instance().GetReward(
        machine.Name(), JackpotDefine::GetJackpotPoolTypeByName(engine::NameOf(_jackpotWinType)), bet);
    // The smaller amount is subtracted because the values are unsigned. A jackpot of 500 after a
    // win of 200 leaves 300; after a win of 800 it leaves 0 and doesn't wrap around.
    _jackpotPrize = _jackpotWinAmount - std::min(_jackpotWinAmount, machine.SpinResult()->WinAmount);
}

// The player takes the series with the most free spins.
std::optional<MachineTestIndieGameResult> CoreCornucopia::SimulateUserPlay(CoreMachine&, std::uint64_t) {
    if (_freeSpinResultsDic.empty())
        return MachineTestIndieGameResult{_jackpotPrize, std::string(engine::NameOf(_jackpotWinType))};
    MachineTestIndieGameResult played;
    // The map is sorted by starting number, so its last entry is the series that begins with the
    // most spins, even if another grew longer.
    for (const CornucopiaRoundResult& round : _freeSpinResultsDic.rbegin()->second)
        played.WinAmount += round.SpinResult->WinAmount;
    played.CustomData = "FreeSpins : " + std::to_string(_freeSpinResultsDic.rbegin()->second.size()) + ";";
    return played;
}
