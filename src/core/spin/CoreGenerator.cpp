/*
 * Turns one spin request into a finished result for a machine with one pay line. Roll fixes the
 * mode, one of three methods draws what to show from the tables of that mode, and a Construct
 * method finds reel stops for it. Wins and near hits share BuildStops, after which a near hit is
 * pushed off the line; losses are searched reel by reel against the checker. Outcomes and stops
 * are drawn from the machine's own roller, so a draw added, dropped or moved changes the spins
 * that follow from the same seed.
 */
#include "core/spin/CoreGenerator.h"

#include "core/features/JackpotWinManager.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CmdLineManager.h"
#include "core/spin/CoreChecker.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/SmallGameConfigs.h"
#include "framework/LogUtility.h"
#include "utility/RandomUtility.h"

#include <numeric>

using RandomUtility::RollInt;

namespace {

// Far more draws than a reel needs to find its stop for a loss, if there is one.
constexpr int kMostTries = 500;

} // namespace

CoreGenerator::CoreGenerator(CoreMachine& machine, CoreChecker& checker)
    : _machine(machine),
      _config(machine.Config()),
      _checker(checker),
      _roller(machine.Roller()),
      _forceWinManager(_config),
      _builder(_config, &checker, _roller) {}

std::shared_ptr<CoreSpinResult> CoreGenerator::Roll(const Input& input) {
    // The mode is drawn from the round roller, apart from the machine's own sequence. It has to be
    // known first, because the tables are chosen by it and the checker is told of it before it
    // judges any stops.
    _mode = RTPCtrlManager::Instance().CalculateLuckyMode(input->BetAmount, _machine.RoundRoller());
    _checker.RefreshLuckyMode(_mode);
    Result result;
    if (input->FreeSpinData)
        result = RollFreeSpinResult(input);
    else if (input->FixWildSpinData)
        result = RollFixWildResult(input);
    else
        result = RollGeneralSpinResult(input);
    result->LuckyMode = _mode;
    result->FeedBetAndWinAmount(input->BetAmount);
    result->RefreshWinSymbolFlagsList();
    // Free spins and spins with fixed wilds count here too, though only general spins are ever
    // forced.
    _forceWinManager.FeedSpinResult(*result);
    if (result->Payout())
        _builder.WildCherryCanHelp = result->Payout()->wildCherryOutPayLineHelp;
    return result;
}

// --- what the spin shows

std::shared_ptr<CoreSpinResult> CoreGenerator::RollGeneralSpinResult(const Input& input) {
    CmdLineManager& tester = CmdLineManager::Instance();
    JackpotWinManager& jackpots = JackpotWinManager::Instance();
    const PayoutConfig& payouts = *_config.GetPayoutConfig(_mode);
    const float kind = _roller.NextFloat();
    // A draw of exactly 1 lies beyond all shares.
    int type = _config.GetSpinRollHelper(_mode).FetchIndex(kind);
    if (type < 0)
        type = static_cast<int>(SpinResultType::Loss);
    type = tester.ForceWinResultType(type);
    std::string jackpot;
    const bool isForced = _forceWinManager.ShouldForceWin(_mode);
    // The jackpot check stands left of the ||, so it also runs on forced spins and can still fill
    // in the name that the Win case looks up.
    if (jackpots.CheckJackpotWin(_machine.RoundRoller(), jackpot, _machine, *input) || isForced)
        type = static_cast<int>(SpinResultType::Win);

    Result result;
    switch (static_cast<SpinResultType>(type)) {
    case SpinResultType::Win: {
        // Rolled before jackpots and forced wins are looked at, so Roll2 holds a number even where
        // another index replaces the one found with it.
        const float number = _roller.NextFloat(0, _config.GetWinRollHelper(_mode).GetTotalProb());
        int index = _config.GetWinRollHelper(_mode).FetchAnyIndex(number);
        const int jackpotIndex = jackpots.GetJackpotPayoutData(jackpot, payouts, _config, *input);
        // A jackpot goes before a forced win. The count is then not cleared here, but goes on in
        // FeedSpinResult.
        if (jackpotIndex >= 0) {
            index = jackpotIndex;
        } else if (isForced) {
            index = _forceWinManager.ForceWinPayoutIndex();
            // Roll feeds the finished result afterwards, so the count ends at 0 if the promised
            // row is shown and at 1 if it is not.
            _forceWinManager.ClearForceWinFlag();
        }
        index = tester.ForceWin(_roller, index);
        // A mode without wins has no row for a jackpot that is not in the table.
        result = index < 0 ? ConstructLossResult(input) : ConstructWinResult(input, payouts.Rows()[index]);
        result->Roll2 = number;
        break;
    }
    case SpinResultType::NearHit: {
        const RollHelper& roller = _config.GetNearHitRollHelper(_mode);
        const int index = tester.ForceWin(_roller, roller.RollAnyIndex(_roller));
        result = ConstructNearHitResult(input, _config.GetNearHitConfig(_mode)->Rows()[index]);
        break;
    }
    case SpinResultType::Loss:
    case SpinResultType::None:
        result = ConstructLossResult(input);
        break;
    }
    result->Roll1 = kind;
    return result;
}

// The weights follow the order of the table's rows and need not add up to 1, since they are
// normalized first. A negative index becomes 0, the first row, so the table must not be empty.
const PimRow& CoreGenerator::RollRow(const BasePimConfig& table, const std::vector<float>& weights) {
    RollHelper roller(weights);
    roller.NormalizeProbs();
    return table.Rows()[std::max(roller.RollAnyIndex(_roller), 0)];
}

std::shared_ptr<CoreSpinResult> CoreGenerator::RollFreeSpinResult(const Input& input) {
    const BasicConfig& basic = _config.BasicConfig;
    const PayoutConfig& payouts = *_config.GetPayoutConfig(_mode);
    const NearHitConfig& nearHits = *_config.GetNearHitConfig(_mode);
    CoreFreeSpinData& data = *input->FreeSpinData;
    bool isWin = true, isStop = false;
    // Here isWin stays true, so the row comes from the payouts. Reel 1, counted from 0, is held at
    // what it showed in the last spin, so there must have been one; CoreMachine replaces that
    // result only after this one is made.
    if (basic.SwitchBeforeFreeSpin) {
        if (input->FixedSymbols.empty())
            input->FixedSymbols.assign(basic.ReelCount, {});
        input->FixedSymbols[1] = _machine.LastSpinResult()->SymbolList[1];
    } else if (basic.FreeSpinType == FreeSpinType::ReachBonusWild) {
        const auto* config = _config.GetSmallGameConfig<FreeSpinConfig>(SmallGameState::FreeSpin);
        isStop = data.RollFreeSpinStop(_roller);
        auto restriction = std::make_shared<CoreSpinSymbolRestriction>();
        for (const std::string& name : config->FreeSpinStopSymbolNames) {
            if (const int symbol = _config.SymbolConfig.GetSymbol(name); symbol != kNoSymbol)
                restriction->Symbols.push_back(symbol);
        }
        const int count = config->FreeSpinStopCountOfBonusWild;
        // With a count of 3, a stopping spin must show at least 3 of these symbols and one that
        // goes on at most 2. ApplySymbolRestrictionToSpinResult places symbols for the lower
        // bound; the upper bound is left to the builder.
        restriction->CompareType = isStop ? CompareType::GreaterEqual : CompareType::LessEqual;
        restriction->Count = isStop ? count : count - 1;
        input->SymbolRestriction = restriction;
        isWin = data.RollFreeSpinWin(_roller);
    } else {
        isWin = data.RollFreeSpinWin(_roller);
        const bool canBeForced = basic.FreeSpinType == FreeSpinType::FixCount ||
            basic.FreeSpinType == FreeSpinType::FixCountWithGrowth;
        // The draw above is made in any case, so forcing the win does not shift the sequence.
        if (canBeForced && data.IsCurrentForceWinIndex())
            isWin = true;
    }
    // A free spin that does not win shows a near hit, as does one with fixed wilds. The search for
    // a loss serves general spins alone.
    if (!isWin)
        return ConstructNearHitResult(input, RollRow(nearHits, nearHits.OverallHitArray()));
    return ConstructWinResult(
        input,
        RollRow(payouts, isStop ? payouts.FreeSpinStopOverallHitArray() : payouts.FreeSpinOverallHitArray()));
}

std::shared_ptr<CoreSpinResult> CoreGenerator::RollFixWildResult(const Input& input) {
    const PayoutConfig& payouts = *_config.GetPayoutConfig(_mode);
    const NearHitConfig& nearHits = *_config.GetNearHitConfig(_mode);
    const CoreFixWildSpinData& data = *input->FixWildSpinData;
    // Any count other than 1 is handled as two reels. Against a Hit of 0.3, a draw of 0.2 wins and
    // one of exactly 0.3 does not.
    const bool isOne = data.FixReelCount == 1;
    if (_roller.NextFloat() < (isOne ? data.HitWithOneReel : data.Hit)) {
        return ConstructWinResult(
            input,
            RollRow(payouts, isOne ? payouts.Fix1ReelOverallHitArray() : payouts.Fix2ReelOverallHitArray()));
    }
    return ConstructNearHitResult(
        input,
        RollRow(nearHits, isOne ? nearHits.Fix1ReelOverallHitArray() : nearHits.Fix2ReelOverallHitArray()));
}

// --- how the reels show it

std::shared_ptr<CoreSpinResult> CoreGenerator::ConstructWinResult(const Input& input, const PimRow& row) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::Win, _machine, input);
    BuildStops(*result, *input, row);
    // The slide can still move stops, so the symbols beside the line are listed after it.
    // FillCollects draws from that list and therefore comes later still.
    RollSlideInfoInResult(*result, row);
    result->FillNonPayoutLineSymbolList();
    result->FillFinalCoreSymbol();
    result->SetJackpotWin();
    FillCollects(*result);
    result->FillWinRatio();
    result->FillSpecialMultiplier();
    return result;
}

std::shared_ptr<CoreSpinResult> CoreGenerator::ConstructNearHitResult(const Input& input, const PimRow& row) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::NearHit, _machine, input);
    BuildStops(*result, *input, row);
    OffsetNearHitResult(*result, row);
    result->FillNonPayoutLineSymbolList();
    result->FillFinalCoreSymbol();
    FillCollects(*result);
    return result;
}

std::shared_ptr<CoreSpinResult> CoreGenerator::ConstructLossResult(const Input& input) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::Loss, _machine, input);
    result->FillFixedSymbols();
    StopIndexes stops(_config.BasicConfig.BasicReelCount(), CoreDefine::InvalidIndex);
    if (!LossGenerateSingleSymbolIndex(*result, stops, 0)) {
        CoreDebugUtility::Assert(false, "Loss generate fail");
        // A failed search leaves InvalidIndex on the reels it covers. Stop 0 stands in, so that
        // the result can still be filled.
        stops.assign(stops.size(), 0);
    }
    for (int reel = stops.size(); reel < _config.BasicConfig.ReelCount; ++reel)
        stops.push_back(RollInt(_roller, _config.ReelConfig.GetSingleReel(reel).SymbolCount()));
    result->SetStopIndexes(stops);
    FillSlideInfoInResult(*result);
    result->FillNonPayoutLineSymbolList();
    result->FillFinalCoreSymbol();
    FillCollects(*result);
    return result;
}

void CoreGenerator::BuildStops(CoreSpinResult& result, const CoreSpinInput& input, const PimRow& row) {
    result.SetRow(row);
    result.FillFixedSymbols();
    ApplySymbolRestrictionToSpinResult(result, input);

    // Copied only after the restriction has been applied, so that symbols it puts into the list
    // are held like those the input has fixed.
    const PerReel<CoreSymbol> fixed = result.SymbolList;
    int held = 0;
    bool areAllWild = true;
    for (const CoreSymbol& symbol : fixed) {
        held += bool(symbol);
        // An empty reel makes this false as well. On three reels, two wilds and an empty reel
        // therefore take the simple way for an Any row, while three wilds go to the builder.
        areAllWild = areAllWild && symbol &&
            _config.SymbolConfig.GetWilds()[_config.SymbolConfig.GetSymbol(*symbol.Data)];
    }
    const bool canNotBeAny = held >= 2 && row.Data->payoutType == PayoutType::Any && !areAllWild;
    StopIndexes stops = canNotBeAny
        ? GenerateStopIndexesForCanNotAny(fixed, row)
        : _builder.Build({row, result.Type, fixed, input.SymbolRestriction.get(), result.MatchFlags});
    // A reel beyond the line shows a wild.
    for (int reel = stops.size(); reel < _config.BasicConfig.ReelCount; ++reel) {
        stops.push_back(_builder.RollStopIndex(reel, _builder.RollWild(row, reel, true)));
        result.MatchFlags[reel] = true;
    }
    // Where the strips cannot show the row, the line pays what it shows instead.
    std::ranges::replace(stops, CoreDefine::InvalidIndex, 0);
    result.SetStopIndexes(stops);
}

// Reels of which so many must show certain symbols get them first.
void CoreGenerator::ApplySymbolRestrictionToSpinResult(CoreSpinResult& result, const CoreSpinInput& input) {
    const CoreSpinSymbolRestriction* restriction = input.SymbolRestriction.get();
    if (!restriction || restriction->CompareType == CompareType::LessEqual)
        return;
    const SymbolSet wanted = restriction->Set();
    int need = restriction->Count;
    std::vector<int> candidates;
    for (int reel = 0; reel < _config.BasicConfig.BasicReelCount(); ++reel) {
        const CoreSymbol& held = result.SymbolList[reel];
        if (held)
            need -= wanted[_config.SymbolConfig.GetSymbol(*held.Data)];
        else if (_config.ReelConfig.GetSingleReel(reel).IsContainAnySymbol(wanted))
            candidates.push_back(reel);
    }
    // A Count of 2 with one wanted symbol already held leaves a need of 1, so of two candidates
    // one is struck out at random. More held symbols than needed make the need negative; it is
    // then taken as 0 and no reel is set. With too few candidates, all of them are used.
    while (std::ssize(candidates) > std::max(need, 0))
        candidates.erase(candidates.begin() + RollInt(_roller, static_cast<int>(candidates.size())));
    for (const int reel : candidates) {
        result.SetStopIndex(reel, _builder.RollStopIndex(reel, restriction->Symbols));
        // Keeps OffsetNearHitResult from moving this reel and so undoing the count.
        result.IsRestrictedList[reel] = true;
    }
}

// With two symbols held, other reels simply show symbols of the row.
StopIndexes
CoreGenerator::GenerateStopIndexesForCanNotAny(const PerReel<CoreSymbol>& fixed, const PimRow& row) {
    StopIndexes stops;
    for (int reel = 0; reel < _config.BasicConfig.BasicReelCount(); ++reel) {
        if (fixed[reel]) {
            stops.push_back(fixed[reel].SymbolIndex());
            continue;
        }
        std::vector<int> symbols;
        for (const int symbol : _config.ReelConfig.GetSingleReel(reel).Symbols()) {
            if (row.AnyEqual[symbol])
                symbols.push_back(symbol);
        }
        // A strip without any symbol of the row leaves nothing to draw from, so the builder is
        // asked with kNoSymbol instead.
        const bool hasNone = symbols.empty();
        stops.push_back(_builder.RollStopIndex(
            reel, hasNone ? kNoSymbol : RandomUtility::RollSingleElement(_roller, symbols)));
    }
    return stops;
}

// A reel may halt beside its symbol and slide onto it.
void CoreGenerator::RollSlideInfoInResult(CoreSpinResult& result, const PimRow& row) {
    if (!_config.BasicConfig.HasSlide)
        return;
    // The chances to slide are read from the normal table in every mode, matched by the row's id.
    // A row that is not found there gives null, and no reel slides.
    const PimRow* base = _config.GetPayoutConfig(CoreLuckyMode::Normal)->FindById(row.Data->id);
    for (int reel = 0; base && reel < _config.BasicConfig.BasicReelCount(); ++reel) {
        const SlideType type = result.SymbolList[reel].Data->slideType;
        // With a chance of 0.2, a draw of 0.1 slides the reel and one of 0.5 does not. Symbols
        // that never slide are skipped before the draw and use up no number.
        if (type == SlideType::None || _roller.NextFloat() > base->Slide(reel))
            continue;
        const bool isUp =
            type == SlideType::Up || (type == SlideType::UpDown && RandomUtility::RollBinary(_roller) == 0);
        const SpinDirection direction = isUp ? SpinDirection::Up : SpinDirection::Down;
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        result.SetStopIndex(reel, strip.GetNeighborStopIndex(result.Stops[reel], direction));
        // The stop has just been moved to the neighbour, so the offset leads the other way, back
        // to the symbol: -1 after a move up, 1 after a move down.
        result.SlideOffsetList[reel] = isUp ? -1 : 1;
        result.ShouldSlide = true;
    }
}

// --- near hits

void CoreGenerator::OffsetNearHitResult(CoreSpinResult& result, const PimRow& row) {
    // First one reel alone is moved, each candidate tried once on a copy of the stops, so a failed
    // try leaves the result as it was. If no single reel does it, reels are moved one after
    // another in the result itself, where the moves add up. Either way ends as soon as the checker
    // accepts the stops.
    std::vector<int> candidates;
    for (int reel = 0; reel < _config.BasicConfig.BasicReelCount(); ++reel) {
        if (!result.IsRestrictedList[reel])
            candidates.push_back(reel);
    }
    std::vector<int> others = candidates;
    while (!candidates.empty()) {
        const int reel =
            RandomUtility::RollSingleIntByRatios(_roller, candidates, _config.BasicConfig.NearHitProbs);
        // One sign is drawn for all offsets of this reel: an offset of 1 with a factor of -1 asks
        // for the neighbour at -1.
        const int factor = RandomUtility::RollBinary(_roller) == 0 ? -1 : 1;
        for (const int offset : NearHitConfig::GetNeighborOffsets(row)) {
            StopIndexes stops = result.Stops;
            stops[reel] =
                _config.ReelConfig.GetSingleReel(reel).GetNeighborStopIndex(stops[reel], offset * factor);
            if (!IsOffLine(result, stops, row))
                continue;
            result.SetStopIndex(reel, stops[reel]);
            return;
        }
        std::erase(candidates, reel);
    }

    LogUtility::Log("Just warning: NearHit offset one symbol fails, fallback to offset multiple symbols");
    while (!others.empty()) {
        const int reel = RandomUtility::RollSingleElement(_roller, others);
        result.SetStopIndex(reel, RollNeighborSymbolIndex(reel, result.Stops[reel], row));
        if (IsOffLine(result, result.Stops, row))
            return;
        std::erase(others, reel);
    }
    LogUtility::LogError("Fail to fallback to offset multiple symbols");
}

bool CoreGenerator::IsOffLine(
    const CoreSpinResult& result, const StopIndexes& stops, const PimRow& row) const {
    return _checker.CheckResult(stops, &row, CoreCheckMode::PayoutOnly).CanBeNearHit(result.HasFixedSymbol());
}

int CoreGenerator::RollNeighborSymbolIndex(int reel, int stop, const PimRow& row) {
    const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
    std::vector<int> offsets;
    for (const int offset : {1, -1}) {
        // On a machine with slides, a neighbour from which the reel would slide on is passed over.
        // Without slides, or if both neighbours would slide, the list stays empty and the row's
        // own offsets are used.
        if (_config.BasicConfig.HasSlide &&
            !strip.ShouldSlideToNeighbor(strip.GetNeighborStopIndex(stop, offset)))
            offsets.push_back(offset);
    }
    if (offsets.empty()) {
        const std::span<const int> all = NearHitConfig::GetNeighborOffsets(row);
        offsets.assign(all.begin(), all.end());
    }
    return strip.GetNeighborStopIndex(stop, RandomUtility::RollSingleElement(_roller, offsets));
}

// --- losses

// Depth first over the reels; the stops of the reels before this one are chosen.
bool CoreGenerator::LossGenerateSingleSymbolIndex(
    const CoreSpinResult& result, StopIndexes& stops, int reel) {
    if (reel == stops.size())
        return true;
    const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
    SymbolSet excluded;
    if (_config.BasicConfig.HasSmallGame(SmallGameState::FreeSpin))
        excluded = _config.SymbolConfig.GetMatching(SymbolType::BonusWild);
    InlineVector<int, SingleReel::kMostStops> candidates;
    for (int stop = 0; stop < strip.SymbolCount(); ++stop) {
        if (!excluded[strip.GetSymbol(stop)])
            candidates.push_back(stop);
    }
    // A stop that fails later stays among the candidates and may be drawn again, until all have failed so.
    std::bitset<SingleReel::kMostStops> failed;
    // Say there are three candidates: one is struck out by the check and the other two fail on
    // later reels. Then 2 failures meet a size of 2 and the search ends early. Giving up here
    // sends the reel before this one to another stop.
    for (int i = 0; i < kMostTries && static_cast<int>(failed.count()) < candidates.size(); ++i) {
        // This is a place in a shrinking list, not a stop. Failures are noted by stop, because
        // places shift with every erase.
        const int place = RollInt(_roller, candidates.size());
        stops[reel] = candidates[place];
        // Later reels still hold InvalidIndex, so the check judges a line that is partly open. A
        // stop that already rules out a loss is dropped before any later reel is tried.
        const CoreCheckResult check = _checker.CheckResult(stops, nullptr, CoreCheckMode::All);
        if (!check.CanBeLoss(result.HasFixedSymbol()))
            candidates.erase(place);
        else if (LossGenerateSingleSymbolIndex(result, stops, reel + 1))
            return true;
        else
            failed.set(stops[reel]);
    }
    // Opens this reel again for the checks of the reels before it, which would otherwise judge a
    // stop left over from a failed try.
    stops[reel] = CoreDefine::InvalidIndex;
    return false;
}

void CoreGenerator::FillSlideInfoInResult(CoreSpinResult& result) {
    for (int reel = 0; _config.BasicConfig.HasSlide && reel < result.Stops.size(); ++reel) {
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        const int stop = result.Stops[reel];
        // Here the stop stays and the offset leads on to the neighbour, so up gives 1.
        // RollSlideInfoInResult has moved the stop first and gives -1 for up. If both directions
        // apply, up is taken.
        const int offset = strip.ShouldSlideToNeighbor(stop, SpinDirection::Up) ? 1
            : strip.ShouldSlideToNeighbor(stop, SpinDirection::Down)            ? -1
                                                                                : 0;
        result.SlideOffsetList[reel] = offset;
        result.ShouldSlide = result.ShouldSlide || offset != 0;
    }
}

// --- things to collect

void CoreGenerator::FillCollects(CoreSpinResult& result) {
    const BasicConfig& basic = _config.BasicConfig;
    const RTPCtrlManager& control = RTPCtrlManager::Instance();
    if (basic.TriggerType == TriggerType::Collect && _machine.SmallGameState() != SmallGameState::FreeSpin) {
        const float rate = control.GetCurCollectRate(_config);
        // With a ReelCount of 3 this gives 0 to 3, so the line may get no try at all. One symbol
        // beside the line is tried in any case.
        const int count = RollInt(_roller, basic.ReelCount + 1);
        if (count > 0) {
            for (const int reel : RandomUtility::RollIntList(_roller, basic.ReelCount, count))
                RandomAttachCollect(result, result.SymbolList[reel], basic.CollectSymbol, rate);
        }
        const auto& beside = result.NonPayoutLineSymbolList;
        RandomAttachCollect(
            result, RandomUtility::RollSingleElement(_roller, beside), basic.CollectSymbol, rate);
    }
    // Does not depend on the block above: both can apply, and this one goes on during free spins.
    // Each symbol on the line and beside it gets its own chance.
    if (basic.IsCollection2()) {
        const float rate = control.GetCurCollection2Rate(_config);
        for (const CoreSymbol& symbol : result.SymbolList)
            RandomAttachCollect(result, symbol, basic.Collect2Symbol, rate);
        for (const CoreSymbol& symbol : result.NonPayoutLineSymbolList)
            RandomAttachCollect(result, symbol, basic.Collect2Symbol, rate);
    }
}

void CoreGenerator::RandomAttachCollect(
    CoreSpinResult& result, const CoreSymbol& symbol, const std::vector<std::string>& names, float rate) {
    const std::string& name = RandomUtility::RollSingleElement(_roller, names);
    // The symbol must not be empty, as its data is read here. The number for the rate is drawn
    // only if the symbol can carry the collect; at a rate of 0.25, a draw of 0.1 attaches it and
    // one of 0.25 does not.
    const int number = _config.SymbolConfig.GetSymbol(*symbol.Data);
    if (_config.SymbolConfig.CheckSymbolCanApplyCollect(number, name) && _roller.NextFloat() < rate)
        result.CollectDataList.push_back({symbol.ReelIndex(), symbol.SymbolIndex(), name});
}
