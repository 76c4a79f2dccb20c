#pragma once
#include "core/spin/CoreCheckResult.h"
#include "core/spin/CoreSpinInput.h"

#include <memory>
#include <string>
#include <vector>

class CoreMachine;
class MachineConfig;
struct RewardResultData;

// A place on the reels that holds something to collect.
struct CoreCollectData {
    int ReelIndex = 0, StopIndex = 0;
    std::string CollectSymbol; // its name; empty once it is taken
};

// Everything that one spin has decided. Ratios are multiples of the normalised bet.
class CoreSpinResult {
public:
    CoreSpinResult(
        SpinResultType type, const CoreMachine& machine, std::shared_ptr<const CoreSpinInput> input);

    // The outcome and picture of another result: a bonus game that turns the reels back starts from it.
    void Copy(const CoreSpinResult& other);

    // --- outcome
    SpinResultType Type;
    const PimRow* PimData = nullptr; // the row that was drawn, on machines with one line
    const PimRow* Row = nullptr;     // the one that the reels show
    float WinRatio = 0;
    std::uint64_t BetAmount = 0, WinAmount = 0; // credits
    CoreLuckyMode LuckyMode = CoreLuckyMode::Normal;
    ::NormalWinType NormalWinType = ::NormalWinType::None;
    float SpecialSmallGameWinRatio = 0; // won by bonus games that this spin has started
    float SpecialMultiplierFactor = 0;  // for the amount of the next spin's win; 0 for none
    int LongLuckyChange = 0;            // for analytics
    float Roll1 = 0, Roll2 = 0;         // the numbers drawn for the kind and for the row; for analytics
    bool IsRespin = false;
    std::unique_ptr<CoreMultiLineCheckResult> MultiLineCheckResult; // of machines with several lines
    const RewardResultData* MultiLineRewardResultData = nullptr;    // of machines with prepared stops

    bool IsJackpotWin = false;
    std::string JackpotWinType; // "MegaJackpot" and so on, "none" for no jackpot
    ::JackpotPoolType JackpotPoolType = ::JackpotPoolType::Single;

    // --- picture
    StopIndexes Stops;
    PerReel<CoreSymbol> SymbolList; // on the payline; of machines with several lines at the stops
    std::vector<CoreSymbol> SymbolListBefore, FinalSymbolList;
    std::vector<CoreSymbol> NonPayoutLineSymbolList;     // for each reel the one above and the one below
    std::vector<std::vector<CoreSymbol>> ReelSymbolList; // all cells, on machines that draw each of them
    std::vector<CoreCollectData> CollectDataList;
    PerReel<bool> IsFixedList;      // holds a fixed symbol
    PerReel<bool> IsRestrictedList; // its stop was asked for
    PerReel<int> SlideOffsetList;   // stops that the reel slides after it has halted
    bool ShouldSlide = false;
    bool IsReversedSpin = false;
    PerReel<SpinDirection> SpinDirList;
    PerReel<bool> MatchFlags;
    PerReel<std::array<bool, CoreDefine::PaylineHorizonCount>> WinSymbolFlagsList; // rows from -1 to 1
    int HypeMatchID = -1; // what the reels hype for, by its place in the machine's list

    // --- bonus games
    std::vector<::SmallGameState> TriggedSmallGame; // in this round so far, each once, in this order
    ::SmallGameState SmallGameState = ::SmallGameState::None; // of a round that a bonus game has drawn ahead
    bool CanCollect = false;

    const CoreMachine& Machine() const { return *_machine; }
    const MachineConfig& Config() const;
    const CoreSpinInput& SpinInput() const { return *_spinInput; }
    const PayoutData* Payout() const { return Row ? Row->Payout : nullptr; }
    bool HasFixedSymbol() const;
    bool IsReelHeld(int reel) const; // it doesn't turn in this spin

    // --- filling it
    void SetRow(const PimRow& row);
    void SetStopIndex(int reel, int stop);
    void SetStopIndexes(const StopIndexes& stops);
    void FillFixedSymbols();
    void FillNonPayoutLineSymbolList();
    void FillFinalCoreSymbol();
    void FillWinRatio();                   // of a machine with one line
    void FillMultiLineWinRatio();          // from the check result
    void FillMultiLineWinRatio(int bonus); // and as much more; a win only if that is above 0
    void FillSpecialMultiplier();          // applies that of the machine's last result
    void Recheck();                        // lets the checker have the last word, on machines with one line
    void RefreshWinSymbolFlagsList();
    void SetJackpotWin();
    void SetJackpotWinMultiline();

    // Amounts are truncated to whole credits.
    void FeedBetAndWinAmount(std::uint64_t bet);
    void RefreshWinAmount();
    void RefreshJackpotWinAmount(std::uint64_t prize) { WinAmount += prize; } // the ratio stays
    void RefreshWinRatio(float factor);
    void RefreshNormalWinType();
    void AddSpecialSmallGameWinRatio(float ratio);
    void TrigSmallGame(::SmallGameState state);
    // Turns those of the payline into others; it pays what they show.
    void FillSwitchSymbols(const PerReel<CoreSymbol>& symbols);

    // --- asking it
    int GetPayoutId() const;
    int GetNearHitId() const;
    bool HasPayout(int id) const; // on any line
    bool IsWinWithNonZeroRatio() const { return Type == SpinResultType::Win && WinRatio > 0; }
    bool IsWinWithZeroRatio() const { return Type == SpinResultType::Win && WinRatio == 0; }
    float TotalWinRatio() const { return WinRatio + SpecialSmallGameWinRatio; }
    std::uint64_t NormalizedBetAmount() const;
    std::uint64_t ConsumedBetAmount() const { return IsRespin ? 0 : BetAmount; }
    CoreSymbol GetStopSymbol(int reel, int offset) const;
    std::vector<std::vector<CoreSymbol>> GetMultiLineWinSymbols() const;
    std::vector<const CoreCollectData*> GetPayLineCollectList() const;

    std::string ToString() const; // one line, as the batch test writes it

private:
    int GetPayingSymbol(int reel) const;

    const CoreMachine* _machine;
    std::shared_ptr<const CoreSpinInput> _spinInput;
};
