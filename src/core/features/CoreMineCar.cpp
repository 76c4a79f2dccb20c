/*
 * Plays the mine car game that accompanies the reels. The queue of cars is stored nowhere: it
 * follows from the machine's extra seed, and a car is found by stepping a generator that starts
 * from it as far as the car's place in the queue. CheckTriggerMineCar moves the stored seed, while
 * all other lookups leave it alone and so can be repeated. CalculateAllRoundResult works out the
 * trigger's cars and all free spins in one go; SpinType and SimulateUserPlay then read what it has
 * left, until Reset clears it.
 */
#include "core/features/CoreMineCar.h"

#include "core/features/CorePlayModule.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/LCG.h"

namespace {

constexpr const char* kFreeSpinCar = "FreeGame8";

std::vector<int> GetTNTReels(const CoreSpinResult& result) {
    // Bonus symbols count as TNT only on a machine without FixWildSymbolNames; where there are
    // names, they alone decide.
    return CorePlayModuleHelper::FindFixWildReels(result, SymbolType::Bonus);
}

bool CarryFreeSpins(const std::vector<MineCar>& cars) {
    return std::ranges::any_of(cars, [](const MineCar& car) { return car.Symbol->name == kFreeSpinCar; });
}

// The queue has moved on so many times since the game began.
std::vector<MineCar> BlowUp(CoreMachine& machine, const CoreSpinResult& result, int moves) {
    const MachineConfig& config = machine.Config();
    const SingleReel& strip = config.ReelConfig.GetExtraReel();
    std::vector<MineCar> cars;
    for (const int reel : GetTNTReels(result)) {
        MineCar& car = cars.emplace_back();
        car.Reel = reel;
        // Only the spin that triggers has 0 moves, so a higher number means a free spin, which may
        // roll with another helper.
        car.StopIndex = CoreMineCar::GetCar(machine, reel, moves, /*isInFreeSpin=*/moves > 0);
        car.Symbol = &config.SymbolConfig.GetSymbolData(strip.GetSymbol(car.StopIndex));
        const bool isJackpot = car.Symbol->symbolType == SymbolType::Jackpot;
        if (isJackpot)
            car.WinAmount = JackpotManagerNew::Instance().GetReward(
                machine.Name(), JackpotDefine::GetJackpotPoolTypeByName(car.Symbol->name), result.BetAmount);
        // A jackpot car whose pool gives 0 is paid by its multiplier, as a Cherry car is: a
        // normalized bet of 100 and a multiplier of 2 make 100 * 5 * 2 = 1000. Cars of other types
        // keep 0.
        if (car.WinAmount == 0 && (isJackpot || car.Symbol->symbolType == SymbolType::Cherry))
            car.WinAmount = static_cast<std::uint64_t>(
                static_cast<float>(result.NormalizedBetAmount()) * CoreMineCar::kCarRatio *
                static_cast<float>(car.Symbol->multiplier));
    }
    return cars;
}

} // namespace

bool CoreMineCar::HasTNTOnMiddleRow(const CoreSpinResult& result) {
    return std::ranges::any_of(result.ReelSymbolList, [&](const std::vector<CoreSymbol>& rows) {
        // Needs at least two rows on every reel, as the index isn't checked.
        return CorePlayModuleHelper::IsMatchFixWildSymbol(result.Config(), rows[1], SymbolType::Bonus);
    });
}

int CoreMineCar::GetCar(CoreMachine& machine, int reel, int moves, bool isInFreeSpin) {
    LCG cars(machine.Records().MachineExtraSeed(machine.Name()));
    // Reel and moves add up, which is what makes it a queue: reel 2 after one move takes 3 steps,
    // just as reel 3 did before it, so each car passes on to the reel before. The steps are taken
    // from the seed's value, and the stored seed stays where it is.
    for (int i = 0; i < reel + moves; ++i)
        cars.NextUInt();
    const float value = static_cast<float>(cars.LastValue()) * 0x1p-32f;
    const SingleReel& strip = machine.Config().ReelConfig.GetExtraReel();
    return RTPCtrlManager::Instance().GetReelRollHelper(strip, isInFreeSpin).FetchAnyIndex(value);
}

void CoreMineCar::Init(CoreMachine& machine) {
    _mineCarConfig = machine.Config().GetSmallGameConfig<MineCarConfig>(SmallGameState);
    machine.Records().MachineExtraSeed(machine.Name()); // drawn now, if it isn't there: see MachineRecords
}

void CoreMineCar::Reset() {
    _cars.clear();
    _freeSpins.clear();
}

bool CoreMineCar::CheckTriggerMineCar(CoreMachine& machine, const CoreSpinResult& result) {
    std::uint32_t& seed = machine.Records().MachineExtraSeed(machine.Name());
    // The address lets the generator write its new state back into the records. A second call for
    // the same spin would shift the queue by one car too many.
    LCG(seed, &seed).NextUInt();
    return !GetTNTReels(result).empty();
}

int CoreMineCar::GetTrigleFreeSpinTimes(CoreMachine& machine, const CoreSpinResult& result) {
    const auto& config = *machine.Config().GetSmallGameConfig<MineCarConfig>(::SmallGameState::MineCar);
    const int bonuses = CoreUtility::GetMatchSymbolCount(result.ReelSymbolList, SymbolType::Bonus);
    // The cars are worked out anew from the seed, so they are those of the trigger only while the
    // seed hasn't moved since. The car alone isn't enough: the spin must also show
    // FreeSpinTriggerCount bonus symbols.
    return CarryFreeSpins(BlowUp(machine, result, 0)) && bonuses >= config.FreeSpinTriggerCount
        ? config.FreeSpinDefaultStep
        : 0;
}

MineCarSpinType CoreMineCar::SpinType() const {
    if (_cars.empty())
        return MineCarSpinType::None;
    return CarryFreeSpins(_cars) ? MineCarSpinType::FreeSpin : MineCarSpinType::ExtraReel;
}

void CoreMineCar::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) {
    Reset();
    const std::shared_ptr<CoreSpinResult> trigger = machine.SpinResult();
    _cars = BlowUp(machine, *trigger, 0);
    const int count = GetTrigleFreeSpinTimes(machine, *trigger);
    for (int spin = 1; spin <= count; ++spin) {
        const auto input = MakeRespinInput(machine, betAmount);
        // Reads the settings that Init has fetched, so Init must have run.
        input->IsUseSmallGameProb = _mineCarConfig->IsUseSmallgameProb;
        const std::shared_ptr<CoreSpinResult> result = machine.Spin(input);
        result->SmallGameState = SmallGameState;
        MineCarRoundResult& round = _freeSpins.emplace_back(result);
        // A free spin without TNT in the middle keeps an empty list of cars, even if TNT lies on
        // other rows.
        if (HasTNTOnMiddleRow(*result)) // which sets off all others
            round.Cars = BlowUp(machine, *result, spin);
        // With 3 free spins this gives 3, 2, 1, so the last one still counts itself.
        round.LastCount = count - spin + 1;
        round.SpinedTimes = spin;
    }
}

std::optional<MachineTestIndieGameResult> CoreMineCar::SimulateUserPlay(CoreMachine&, std::uint64_t) {
    // Rolls nothing, but adds up what CalculateAllRoundResult has left: the trigger's cars, then
    // each free spin's own win and its cars. The win of the trigger spin itself isn't in it.
    MachineTestIndieGameResult played;
    const auto take = [&](const std::vector<MineCar>& cars) {
        for (const MineCar& car : cars) {
            played.WinAmount += car.WinAmount;
            played.CustomData += car.Symbol->name + "~";
        }
    };
    take(_cars);
    for (const MineCarRoundResult& round : _freeSpins) {
        played.WinAmount += round.SpinResult->WinAmount;
        take(round.Cars);
    }
    return played;
}
