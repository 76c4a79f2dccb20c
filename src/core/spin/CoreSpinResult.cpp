/*
 * Collects what one spin decides and derives each stage from an earlier one: stops give the
 * symbols, the row or the line check gives the win ratio, and ratio and bet give the credits.
 * Single-line results read Row and MatchFlags, multi-line ones MultiLineCheckResult, and several
 * methods branch on whether that is set. The methods that fill the ratio leave WinAmount alone, so
 * the bet must be fed or the amount refreshed after them.
 */
#include "core/spin/CoreSpinResult.h"

#include "core/features/CorePlayModule.h"
#include "core/spin/CoreChecker.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreUtility.h"
#include "tables/RewardResultData.h"
#include "utility/MathUtility.h"
#include "utility/NumberText.h"
#include "utility/TypeUtility.h"

#include <sstream>

namespace {

template <class List, class ToText>
std::string Join(const List& list, ToText toText) {
    std::string text;
    for (const auto& item : list)
        text += (text.empty() ? "" : ", ") + toText(item);
    return text;
}

} // namespace

CoreSpinResult::CoreSpinResult(
    SpinResultType type, const CoreMachine& machine, std::shared_ptr<const CoreSpinInput> input)
    : Type(type), _machine(&machine), _spinInput(std::move(input)) {
    // Later methods index these lists by reel without a size check, so they get one entry per reel
    // at once.
    const int reels = Config().BasicConfig.ReelCount;
    Stops.assign(reels, 0);
    SymbolList.assign(reels, {});
    IsFixedList.assign(reels, false);
    IsRestrictedList.assign(reels, false);
    SlideOffsetList.assign(reels, 0);
    SpinDirList.assign(reels, SpinDirection::Down);
    MatchFlags.assign(reels, false);
    WinSymbolFlagsList.assign(reels, {});
}

// Type, WinRatio, the line check and the bonus-game fields keep this result's own values. A later
// RefreshWinAmount therefore computes from this ratio and replaces the copied amount.
void CoreSpinResult::Copy(const CoreSpinResult& other) {
    BetAmount = other.BetAmount;
    PimData = other.PimData;
    Row = other.Row;
    Roll1 = other.Roll1;
    Roll2 = other.Roll2;
    SymbolList = other.SymbolList;
    SymbolListBefore = other.SymbolListBefore;
    FinalSymbolList = other.FinalSymbolList;
    NonPayoutLineSymbolList = other.NonPayoutLineSymbolList;
    Stops = other.Stops;
    CollectDataList = other.CollectDataList;
    SlideOffsetList = other.SlideOffsetList;
    IsFixedList = other.IsFixedList;
    IsRestrictedList = other.IsRestrictedList;
    SpinDirList = other.SpinDirList;
    WinSymbolFlagsList = other.WinSymbolFlagsList;
    MatchFlags = other.MatchFlags;
    IsJackpotWin = other.IsJackpotWin;
    SpecialMultiplierFactor = other.SpecialMultiplierFactor;
    WinAmount = other.WinAmount;
    LuckyMode = other.LuckyMode;
}

const MachineConfig& CoreSpinResult::Config() const {
    return _machine->Config();
}

bool CoreSpinResult::HasFixedSymbol() const {
    return std::ranges::find(IsFixedList, true) != IsFixedList.end();
}

bool CoreSpinResult::IsReelHeld(int reel) const {
    const CoreMultiFixWildSpinData* wilds = _spinInput->MultiFixWildSpinData.get();
    return IsFixedList[reel] || (wilds && wilds->HeldStops[reel] != CoreDefine::InvalidIndex);
}

// --- filling it

void CoreSpinResult::SetRow(const PimRow& row) {
    // Only the address is kept, so the row must outlive this result. Recheck may later move Row,
    // while PimData stays at the drawn one.
    PimData = Row = &row;
    if (row.Payout && !row.Payout->jackpotType.empty())
        JackpotPoolType = TypeUtility::GetEnumFromString(row.Payout->jackpotType, ::JackpotPoolType::None);
}

void CoreSpinResult::SetStopIndex(int reel, int stop) {
    Stops[reel] = stop;
    SymbolList[reel] = Config().ReelConfig.CreateCoreSymbol(reel, stop);
}

void CoreSpinResult::SetStopIndexes(const StopIndexes& stops) {
    for (int reel = 0; reel < stops.size(); ++reel)
        SetStopIndex(reel, stops[reel]);
}

// Call it after the stops are set, because SetStopIndex would replace the held symbols; Stops
// itself keeps its values.
void CoreSpinResult::FillFixedSymbols() {
    const auto& fixed = _spinInput->FixedSymbols;
    for (int reel = 0; reel < fixed.size(); ++reel) {
        if (!fixed[reel])
            continue;
        SymbolList[reel] = fixed[reel];
        IsFixedList[reel] = IsRestrictedList[reel] = true;
    }
}

// Appends without clearing, so it is meant for one call per result. Each reel adds two entries,
// offset 1 first, which puts those of reel 2 at places 4 and 5.
void CoreSpinResult::FillNonPayoutLineSymbolList() {
    for (int reel = 0; reel < SymbolList.size(); ++reel) {
        const SingleReel& strip = Config().ReelConfig.GetSingleReel(reel);
        for (const int offset : {1, -1}) {
            const int stop = strip.GetNeighborStopIndex(SymbolList[reel].SymbolIndex(), offset);
            NonPayoutLineSymbolList.push_back(Config().ReelConfig.CreateCoreSymbol(reel, stop));
        }
    }
}

// Drawn cells take precedence over the strips. Without them each reel gives the symbol where it
// comes to rest, so the slide offsets must be set first.
void CoreSpinResult::FillFinalCoreSymbol() {
    FinalSymbolList.clear();
    for (const auto& symbols : ReelSymbolList)
        FinalSymbolList.insert(FinalSymbolList.end(), symbols.begin(), symbols.end());
    if (!ReelSymbolList.empty())
        return;
    for (int reel = 0; reel < Stops.size(); ++reel) {
        const SingleReel& strip = Config().ReelConfig.GetSingleReel(reel);
        const int stop = strip.GetNeighborStopIndex(Stops[reel], SlideOffsetList[reel]);
        FinalSymbolList.push_back(Config().ReelConfig.CreateCoreSymbol(reel, stop));
    }
}

// Starts from zero so that Recheck can run it again; without a win the ratio stays there. A win
// needs a Row with a payout, which is dereferenced unchecked.
void CoreSpinResult::FillWinRatio() {
    WinRatio = SpecialMultiplierFactor = 0;
    if (Type == SpinResultType::Win) {
        const auto& symbols = Config().SymbolConfig;
        WinRatio = PayoutHelper::GetRatio(_spinInput->BetAmount, Config().BasicConfig, *Payout());
        if (Config().BasicConfig.IsCollection2()) {
            SymbolMultiplier multiplier;
            for (const CoreCollectData* collected : GetPayLineCollectList()) {
                const int symbol = symbols.GetSymbol(collected->CollectSymbol);
                multiplier.Add(symbols.GetSymbolType(symbol), symbols.GetMultiplier(symbol));
            }
            WinRatio = multiplier.Apply(WinRatio);
        }
        // A fixed payout ignores multipliers of the payline symbols, but the collected ones above
        // have already been applied.
        if (!Payout()->isFixed) {
            SymbolMultiplier multiplier;
            for (int reel = 0; reel < SymbolList.size(); ++reel) {
                const int symbol = GetPayingSymbol(reel);
                multiplier.Add(symbols.GetSymbolType(symbol), symbols.GetMultiplier(symbol));
            }
            WinRatio = multiplier.Apply(WinRatio);
        }
        // Kept for the next spin, where FillSpecialMultiplier uses it: two matches turn a later
        // ratio of 5 into 10, one leaves it at 5, and 0 means no multiplier.
        SpecialMultiplierFactor =
            static_cast<float>(std::ranges::count_if(SymbolList, [](const auto& symbol) {
                return symbol && IsMatchSymbolType(symbol.Data->symbolType, SymbolType::Cherry);
            }));
    }
    RefreshNormalWinType();
}

// On the payline, where the reel slides to.
int CoreSpinResult::GetPayingSymbol(int reel) const {
    // The second reel pays the play module's fixed symbol while there is one; without it the reel
    // is treated like the others.
    const bool isSwitched = Config().BasicConfig.SwitchBeforeFreeSpin && reel == 1;
    if (const SymbolData* fixed = isSwitched ? _machine->PlayModule().GetFixedSymbolData() : nullptr)
        return Config().SymbolConfig.GetSymbol(fixed->name);
    const SymbolData* data = SymbolList[reel].Data;
    if (SlideOffsetList[reel] == 0)
        return Config().SymbolConfig.GetSymbol(*data);
    const SingleReel& strip = Config().ReelConfig.GetSingleReel(reel);
    return strip.GetSymbol(strip.GetNeighborStopIndex(SymbolList[reel].SymbolIndex(), SlideOffsetList[reel]));
}

void CoreSpinResult::FillMultiLineWinRatio() {
    WinRatio = MultiLineCheckResult->PayoutReward;
    RefreshNormalWinType();
    const BasicConfig& basic = Config().BasicConfig;
    // With prepared stops the result keeps the Type it came with. Otherwise one winning line makes
    // a win, even if it pays 0.
    if (!basic.HasPreparedStops())
        Type = MultiLineCheckResult->LineWins.empty() ? SpinResultType::Loss : SpinResultType::Win;
}

// Here the sum alone sets Type, with prepared stops or without: lines worth 0 and a bonus of 3
// make a win, a winning line worth 0 without a bonus a loss.
void CoreSpinResult::FillMultiLineWinRatio(int bonus) {
    WinRatio = MultiLineCheckResult->PayoutReward + static_cast<float>(bonus);
    RefreshNormalWinType();
    Type = WinRatio > 0 ? SpinResultType::Win : SpinResultType::Loss;
}

// Must run while the machine still holds the previous spin as its last. Only the ratio changes; a
// factor of 0 means none and would wipe out the win, so it is skipped.
void CoreSpinResult::FillSpecialMultiplier() {
    const auto& last = _machine->LastSpinResult();
    if (last && last->SpecialMultiplierFactor > 0)
        WinRatio *= last->SpecialMultiplierFactor;
}

// Judges the symbols in SymbolList by their own stops instead of Stops, so held and switched
// symbols count. Each entry needs its Data.
void CoreSpinResult::Recheck() {
    const CoreChecker* checker = _machine->Checker();
    if (!checker)
        return;
    StopIndexes stops;
    PerReel<int> symbols;
    for (const CoreSymbol& symbol : SymbolList) {
        stops.push_back(symbol.SymbolIndex());
        symbols.push_back(Config().SymbolConfig.GetSymbol(*symbol.Data));
    }
    const CoreCheckResult check = checker->CheckResult(stops, symbols, PimData, CoreCheckMode::All);
    const bool isSame = Type == check.Type && Row == check.Row();
    Type = check.Type;
    Row = check.Row();
    FillWinRatio();
    // The amount may hold a multiplier of the last spin, so it stays unless the win is another.
    if (isSame)
        return;
    RefreshWinAmount();
    if (Type == SpinResultType::Win) {
        MatchFlags = check.MatchFlags;
        // RefreshWinSymbolFlagsList may only add marks to the outer rows, so old ones have to go
        // first.
        WinSymbolFlagsList.assign(MatchFlags.size(), {});
        RefreshWinSymbolFlagsList();
    }
}

void CoreSpinResult::RefreshWinSymbolFlagsList() {
    if (MultiLineCheckResult) {
        // Rows run from -1 to 1 and flags from 0 to 2, hence the + 1. Marks of several lines add
        // up, since nothing is cleared here.
        for (const MultiLineMatchInfo& line : MultiLineCheckResult->LineWins) {
            for (int reel = 0; reel < line.ReelPayline.size(); ++reel) {
                for (const int row : line.ReelPayline[reel])
                    WinSymbolFlagsList[reel][row + 1] = true;
            }
        }
        return;
    }
    const bool isUnordered = Row && Row->IsUnordered();
    for (int reel = 0; reel < MatchFlags.size(); ++reel) {
        auto& flags = WinSymbolFlagsList[reel];
        flags[1] = MatchFlags[reel];
        if (!Config().BasicConfig.IsBonusValidOnNonPayline)
            continue;
        const SingleReel& strip = Config().ReelConfig.GetSingleReel(reel);
        const SymbolSet bonuses = Config().SymbolConfig.GetMatching(SymbolType::Bonus);
        for (const int row : {-1, 0, 1}) {
            const int symbol = strip.GetSymbol(strip.GetNeighborStopIndex(Stops[reel], row));
            // In an unordered row each visible symbol of the set is marked, which also replaces
            // the payline mark set above. Otherwise bonus symbols are added off the payline only.
            if (isUnordered)
                flags[row + 1] = Row->AnyEqual[symbol];
            else if (row != 0 && bonuses[symbol])
                flags[row + 1] = true;
        }
    }
}

// Takes the bet from the input, since BetAmount is 0 until it is fed. Without a payout or a
// minimum bet both fields keep their values. A jackpotType of "Mega" at a sufficient bet gives
// "MegaJackpot".
void CoreSpinResult::SetJackpotWin() {
    const std::uint64_t minBet = Config().BasicConfig.JackpotMinBet;
    if (!Payout() || minBet == 0)
        return;
    IsJackpotWin = !Payout()->jackpotType.empty() && _spinInput->BetAmount >= minBet;
    JackpotWinType = IsJackpotWin ? Payout()->jackpotType + "Jackpot" : "none";
}

void CoreSpinResult::SetJackpotWinMultiline() {
    const std::uint64_t minBet = Config().BasicConfig.JackpotMinBet;
    if (minBet == 0)
        return;
    const auto& lines = MultiLineCheckResult->LineWins;
    const auto line = std::ranges::find_if(
        lines, [](const auto& info) { return info.Payout && !info.Payout->jackpotType.empty(); });
    if (line != lines.end())
        JackpotPoolType = TypeUtility::GetEnumFromString(line->Payout->jackpotType, ::JackpotPoolType::None);
    const std::string type = line != lines.end() ? line->Payout->jackpotType : "Single";
    // An IsJackpotWin set beforehand counts even without a jackpot line and is then named
    // "SingleJackpot"; a bet below the minimum clears it. Of several jackpot lines the first gives
    // the name.
    IsJackpotWin = (line != lines.end() || IsJackpotWin) && _spinInput->BetAmount >= minBet;
    JackpotWinType = IsJackpotWin ? type + "Jackpot" : "none";
}

// --- amounts

void CoreSpinResult::FeedBetAndWinAmount(std::uint64_t bet) {
    BetAmount = bet;
    RefreshWinAmount();
}

// Computes the amount anew, so a prize added by RefreshJackpotWinAmount is lost; add it after the
// last refresh.
void CoreSpinResult::RefreshWinAmount() {
    WinAmount = PayoutHelper::GetWinAmount(NormalizedBetAmount(), WinRatio);
}

void CoreSpinResult::RefreshWinRatio(float factor) {
    WinRatio *= factor;
    RefreshWinAmount();
}

void CoreSpinResult::RefreshNormalWinType() {
    NormalWinType = PuzzleUtility::GetNormalWinType(TotalWinRatio());
}

// Can raise the win type through TotalWinRatio, but leaves WinRatio, and so the amount of this
// spin, as it is.
void CoreSpinResult::AddSpecialSmallGameWinRatio(float ratio) {
    SpecialSmallGameWinRatio += ratio;
    RefreshNormalWinType();
}

void CoreSpinResult::TrigSmallGame(::SmallGameState state) {
    if (std::ranges::find(TriggedSmallGame, state) == TriggedSmallGame.end())
        TriggedSmallGame.push_back(state);
}

void CoreSpinResult::FillSwitchSymbols(const PerReel<CoreSymbol>& symbols) {
    SymbolListBefore.assign(SymbolList.begin(), SymbolList.end());
    SymbolList = symbols;
    // None differs from a win that Recheck finds, so even the same row gets its amount and flags
    // refreshed. The flags are cleared here because Recheck refills them only for a win.
    Type = SpinResultType::None;
    MatchFlags.assign(MatchFlags.size(), false);
    WinSymbolFlagsList.assign(WinSymbolFlagsList.size(), {});
    Recheck();
}

// --- asking it

int CoreSpinResult::GetPayoutId() const {
    // The id comes from the data of the prepared stops, or is 0 without it; HasPayout looks at the
    // lines instead.
    if (MultiLineCheckResult)
        return MultiLineRewardResultData ? MultiLineRewardResultData->payoutId : 0;
    return Payout() ? Payout()->id : 0;
}

int CoreSpinResult::GetNearHitId() const {
    if (MultiLineCheckResult)
        return MultiLineRewardResultData ? MultiLineRewardResultData->nearHitId : 0;
    return Row && !Row->Payout ? Row->Data->id : 0;
}

bool CoreSpinResult::HasPayout(int id) const {
    if (!MultiLineCheckResult)
        return Payout() && Payout()->id == id;
    return std::ranges::any_of(MultiLineCheckResult->LineWins, [&](const MultiLineMatchInfo& line) {
        return line.Payout && line.Payout->id == id;
    });
}

std::uint64_t CoreSpinResult::NormalizedBetAmount() const {
    return CoreUtility::GetNormalizedBetAmount(Config(), BetAmount);
}

CoreSymbol CoreSpinResult::GetStopSymbol(int reel, int offset) const {
    const SingleReel& strip = Config().ReelConfig.GetSingleReel(reel);
    if (!ReelSymbolList.empty()) {
        // A row outside the drawn cells falls through to the strip. A negative one turns into a
        // huge unsigned number and fails the same check.
        const std::size_t row = strip.GetStopOffset(offset) + 1;
        if (row < ReelSymbolList[reel].size() && ReelSymbolList[reel][row])
            return ReelSymbolList[reel][row];
    }
    const int stop = MathUtility::Round(Stops[reel] + offset, 0, strip.SymbolCount() - 1);
    return Config().ReelConfig.CreateCoreSymbol(reel, stop);
}

std::vector<std::vector<CoreSymbol>> CoreSpinResult::GetMultiLineWinSymbols() const {
    std::vector<std::vector<CoreSymbol>> wins;
    for (const MultiLineMatchInfo& line : MultiLineCheckResult->LineWins) {
        if (line.PayoutType == PayoutType::UnOrdered || line.PayoutType == PayoutType::AnyUnOrdered)
            continue;
        for (int reel = 0; reel < line.MatchFlags.size(); ++reel) {
            if (!line.MatchFlags[reel])
                continue;
            std::vector<CoreSymbol> symbols;
            for (const int row : line.ReelPayline[reel]) {
                // With nine reels each stands for one cell, whose symbol is at index 1 whatever
                // the row; otherwise row -1 is index 0.
                const bool isSingleCell = ReelSymbolList.size() == 9;
                symbols.push_back(ReelSymbolList[reel][isSingleCell ? 1 : row + 1]);
            }
            if (!symbols.empty())
                wins.push_back(std::move(symbols));
        }
    }
    return wins;
}

// The pointers lead into CollectDataList, so use them before that list changes. With drawn cells
// the payline test is dropped and each entry counts.
std::vector<const CoreCollectData*> CoreSpinResult::GetPayLineCollectList() const {
    std::vector<const CoreCollectData*> found;
    for (const CoreCollectData& collected : CollectDataList) {
        const bool isOnLine = std::ranges::any_of(SymbolList, [&](const CoreSymbol& symbol) {
            return symbol.ReelIndex() == collected.ReelIndex && symbol.SymbolIndex() == collected.StopIndex;
        });
        if (!ReelSymbolList.empty() || isOnLine)
            found.push_back(&collected);
    }
    return found;
}

std::string CoreSpinResult::ToString() const {
    const auto toText = [](auto number) { return NumberText::Write(static_cast<int>(number)); };
    const bool isLoss = Type == SpinResultType::Loss;
    // Count marks a result that has no single row to take the type from.
    const PayoutType payoutType = MultiLineCheckResult || !Row ? PayoutType::Count : Row->Data->payoutType;
    std::ostringstream text;
    text << "type:" << engine::NameOf(Type) << ", id:" << CoreUtility::GetSpinResultRowId(*this)
         << ", payoutType:" << (isLoss ? "0" : engine::NameOf(payoutType)) << ", symbols:("
         << Join(SymbolList, [](const auto& symbol) { return symbol.Data->name; }) << "), stopIds:("
         << Join(SymbolList, [&](const auto& symbol) { return toText(symbol.StopId); }) << ")";
    if (!isLoss)
        text << ", winMultiplier:" << NumberText::Write(WinRatio);
    if (Type == SpinResultType::Win)
        text << ", shouldSlide:" << (ShouldSlide ? "True" : "False")
             << ", slideOffset:" << Join(SlideOffsetList, toText);
    text << ", isFixedList:" << Join(IsFixedList, toText);
    return text.str();
}
