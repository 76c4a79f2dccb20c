#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/NearHitData.h"
#include "tables/NearHitDistData.h"
#include "tables/PayoutData.h"
#include "tables/PayoutDistData.h"
#include "utility/RollHelper.h"

#include <memory>
#include <span>
#include <vector>

class SymbolConfig;

constexpr int kAnyPayline = -1;

// A row of a payout or near-hit table, with its symbols prepared for matching.
struct PimRow {
    PimRow(const IPimData& data, const PayoutData* payout, const SymbolConfig& symbols);

    const IPimData* Data;
    const PayoutData* Payout;        // null for a near hit
    std::vector<int> Symbols;        // by number, kNoSymbol for "@"
    std::vector<SymbolSet> Equal;    // for each of them: itself, or everything for "@"
    std::vector<SymbolSet> Accepted; // and the wilds that stand for it
    SymbolSet AnyEqual, AnyAccepted; // by one of them at least
    SymbolSet First;                 // what the first reel shows wherever the row matches
    bool IsSevenBar = false;         // every symbol is a seven or a bar
    bool IsUnordered() const {       // counts symbols anywhere in the window
        return Data->payoutType == PayoutType::UnOrdered || Data->payoutType == PayoutType::AnyUnOrdered;
    }
    bool PaysOn(int payline) const {
        const std::vector<int>& lines = Payout->paylines;
        return payline == kAnyPayline || lines.empty() || std::ranges::find(lines, payline) != lines.end();
    }
    int JackpotCount() const { return Payout ? Payout->jackpotCount : 0; }
    // Weights of the wilds that a generator may put on a reel, in the order of SingleReel::WildSymbols.
    std::span<const float> ReelWild(int reel) const;
    float Slide(int reel) const;
};

// How likely each outcome of a table is to be drawn.
class OverallHits {
public:
    const std::vector<float>& OverallHitArray() const { return _overallHits; }
    float TotalProb() const { return _totalProb; }

protected:
    void SetOverallHits(std::vector<float> hits);

private:
    std::vector<float> _overallHits;
    float _totalProb = 0;
};

// Rows of one kind of outcome.
class BasePimConfig : public OverallHits {
public:
    const std::vector<PimRow>& Rows() const { return *_rows; }
    // Those that can match where the first reel shows this symbol, in their order. Most drop out by that.
    std::span<const PimRow* const> RowsWithFirst(int symbol) const { return _rowsByFirst[symbol]; }
    const PimRow* FindById(int id) const; // the first one; null if there is none

protected:
    void SetRows(std::shared_ptr<const std::vector<PimRow>> rows);

    std::shared_ptr<const std::vector<PimRow>> _rows; // tables of several lucky modes share theirs
    std::vector<std::vector<const PimRow*>> _rowsByFirst;
};

class PayoutConfig : public BasePimConfig {
public:
    static constexpr const char* Name = "Payout";
    static constexpr const char* LuckySheetName = "LuckyPayout";
    static constexpr const char* UnluckySheetName = "UnluckyPayout";

    PayoutConfig(std::shared_ptr<const PayoutSheet> sheet, const SymbolConfig& symbols);
    // The same rows with the odds of a lucky mode that has no sheet of its own. Modes with higher big wins
    // keep that share of the small wins and give the rest to the big ones.
    PayoutConfig(const PayoutConfig& source, CoreLuckyMode mode, float exchangeRatio);

    // Weights in free spins, in those that end them, and in spins with one or more held reels.
    std::vector<float> FreeSpinOverallHitArray() const;
    std::vector<float> FreeSpinStopOverallHitArray() const;
    std::vector<float> Fix1ReelOverallHitArray() const;
    std::vector<float> Fix2ReelOverallHitArray() const;

private:
    std::shared_ptr<const PayoutSheet> _sheet;
};

class NearHitConfig : public BasePimConfig {
public:
    static constexpr const char* Name = "NearHit";
    static constexpr const char* LuckySheetName = "LuckyNearHit";

    NearHitConfig(std::shared_ptr<const NearHitSheet> sheet, const SymbolConfig& symbols);

    std::vector<float> Fix1ReelOverallHitArray() const;
    std::vector<float> Fix2ReelOverallHitArray() const;

    // By how many stops one reel may move to turn the row into a miss, in the order to try them.
    static std::span<const int> GetNeighborOffsets(const PimRow& row);

private:
    std::shared_ptr<const NearHitSheet> _sheet;
};

// What spins of several lines pay in all.
class BasePimDistConfig : public OverallHits {
public:
    std::span<const int> Ids() const { return _ids; }

protected:
    std::vector<int> _ids; // of the rows
};

class PayoutDistConfig : public BasePimDistConfig {
public:
    static constexpr const char* Name = "PayoutDist";
    static constexpr const char* LuckySheetName = "LuckyPayoutDist";
    static constexpr const char* UnluckySheetName = "UnluckyPayoutDist";

    explicit PayoutDistConfig(std::shared_ptr<const PayoutDistSheet> sheet);
    PayoutDistConfig(const PayoutDistConfig& source, CoreLuckyMode mode, float exchangeRatio);

    const std::vector<float>& FreeSpinOverallHitArray() const { return _freeSpinOverallHits; }
    float FreeSpinTotalProb() const { return _freeSpinTotalProb; }

private:
    std::shared_ptr<const PayoutDistSheet> _sheet;
    std::vector<float> _freeSpinOverallHits;
    float _freeSpinTotalProb = 0;
};

class NearHitDistConfig : public BasePimDistConfig {
public:
    static constexpr const char* Name = "NearHitDist";
    static constexpr const char* LuckySheetName = "LuckyNearHitDist";
    explicit NearHitDistConfig(const NearHitDistSheet& sheet);
};
