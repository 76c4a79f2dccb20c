#pragma once
#include "core/spin/CoreSymbol.h"

#include <memory>
#include <string>
#include <vector>

class IRandomGenerator;
class MachineRecords;

ENUM(CompareType, Equal, LessEqual, GreaterEqual)

// How many symbols of a set the payline of a result must show.
struct CoreSpinSymbolRestriction {
    std::vector<int> Symbols; // draws go by their order
    ::CompareType CompareType = ::CompareType::Equal;
    int Count = 0;

    SymbolSet Set() const {
        SymbolSet set;
        for (const int symbol : Symbols)
            set.set(symbol);
        return set;
    }
};

// The state of a bonus game that a spin belongs to. The play module owns it and changes it between spins.

class CoreFreeSpinData {
public:
    CoreFreeSpinData(std::vector<float> hits, std::vector<float> stopProbs, int totalFixCount);

    // Of the spins to come, so many more must win.
    void InitForceWinIndexList(IRandomGenerator& generator, int count);
    bool IsCurrentForceWinIndex(); // and takes it off the list
    bool RollFreeSpinWin(IRandomGenerator& generator) const;
    bool RollFreeSpinStop(IRandomGenerator& generator) const; // whether it shows the symbols that end the run
    void AddTotalFixCount(int count) { _totalFixCount += count; }

    int RespinCount = 0; // the number of the current spin
    int TotalFixCount() const { return _totalFixCount; }

private:
    std::vector<float> _hits, _stopProbs; // by spin; the last entry counts for all later ones
    std::vector<int> _forceWinIndexes;
    int _totalFixCount;
};

struct CoreFixWildSpinData {
    int FixReelCount = 0;              // reels that are held as wild
    float HitWithOneReel = 0, Hit = 0; // probability of a win with one held reel, and with more
};

// Progress of a machine's collect feature at one bet. The player's records follow it.
class CoreCollectSpinData {
public:
    CoreCollectSpinData(MachineRecords& records, std::string machine, int count, int max, std::uint64_t bet)
        : _records(&records),
          _name(std::move(machine)),
          _collectNum(count),
          _collectMax(max),
          _betAmount(bet) {}

    void AddCollectNum(int count); // never beyond the end
    void AddCollectCoins(std::uint64_t amount);
    void ResetCollectNum();
    bool IsFinishCollect() const { return _collectNum >= _collectMax; }
    int GetCollectNum() const { return _collectNum; }
    std::uint64_t GetBetAmount() const { return _betAmount; }
    std::uint64_t GetCollectCoins() const { return _collectCoins; }

    // To take up what the records hold, which they already know.
    void ChangeBetAmount(std::uint64_t bet) { _betAmount = bet; }
    void ChangelCollectNum(int count) { _collectNum = count; }
    void ChangeCollectMax(int max) { _collectMax = max; }
    void SetCollectCoins(std::uint64_t coins) { _collectCoins = coins; }

private:
    MachineRecords* _records;
    std::string _name; // of the machine
    int _collectNum, _collectMax;
    std::uint64_t _betAmount, _collectCoins = 0;
};

struct CoreMultiFixWildSpinData {
    PerReel<int> HeldStops; // InvalidIndex for a reel that turns
};

// What a spin is asked for.
struct CoreSpinInput {
    CoreSpinInput() = default;
    CoreSpinInput(std::uint64_t bet, int reelCount, bool isRespin = false)
        : BetAmount(bet), IsRespin(isRespin), FixedSymbols(reelCount) {}

    std::uint64_t BetAmount = 0;              // credits
    bool IsRespin = false;                    // belongs to a bonus game and costs nothing
    PerReel<CoreSymbol> FixedSymbols;         // held on the payline; without data the reel is free
    std::vector<CoreSymbol> ReelFixedSymbols; // held at reel and offset, on machines that draw each cell
    std::shared_ptr<const CoreSpinSymbolRestriction> SymbolRestriction;
    std::vector<CoreSymbol> SymbolListBefore; // of the payline, before symbols were switched
    std::vector<float> NormalSwitchProbs, LuckySwitchProbs, UnluckySwitchProbs;
    bool IsUseSmallGameProb = false; // turns the reels with the odds of bonus games

    std::shared_ptr<CoreFreeSpinData> FreeSpinData;
    std::shared_ptr<CoreFixWildSpinData> FixWildSpinData;
    std::shared_ptr<CoreCollectSpinData> CollectSpinData;
    std::shared_ptr<CoreMultiFixWildSpinData> MultiFixWildSpinData;
};
