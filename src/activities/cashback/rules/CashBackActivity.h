#pragma once
#include "activities/rules/ActivityBase.h"
#include "missions/rules/MissionCountHandler.h"
#include "tables/CashBackActivityData.h"

#include <memory>
#include <string>
#include <vector>

struct BookedRound;
struct IAPData;

// Pays back a share of the wins that count: those that meet conditions, or only those of rounds with a bonus
// game, on machines that are open to everybody meanwhile. They lead from level to level, whose shares grow.
// Once a level is reached nothing counts until the player has collected what has come together.
//
// A ticket adds to the shares for the rest of the run. What isn't collected when that ends is lost.
class CashBackActivity : public ActivityBase {
public:
    static constexpr const char* kBonusGames = "5"; // ActivityValue if only these count
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its table
    void CloseActivity() override;
    bool IsFirstOpen() const override;
    void FreshData() override;
    bool ShouldPopActiveWindow() const override {
        return !IsPayed() && ActivityBase::ShouldPopActiveWindow();
    }

    bool CountsIn(const std::string& machine) const; // at least some rounds
    bool CouldCollect() const;                       // rounds may count: no level waits for the player
    int GetDisplayLevel() const;                     // that is played for, or that waits
    float GetFreeBonus() const { return GetRow().FreeIncrease; } // shares of that level
    float GetPayBonus() const { return GetRow().PayIncrease; }   // more with the ticket
    float GetBonus() const { return GetFreeBonus() + (IsPayed() ? GetPayBonus() : 0); }
    float GetProgress() const; // towards the next level

    static std::uint64_t UnCollectPrize();
    static void Collect();

    // The ticket is a product of its own, for sale as long as the event is open.
    const std::string& ProductId() const { return _levels->DataArray.front().ProductID; }
    static bool IsPayed();
    void Pay() const;
    static void PurchaseSuccess(const IAPData& purchase); // in the save of the whole purchase

private:
    int GetLevel() const; // reached so far
    int SumCount(int level) const;
    const CashBackActivityData& GetRow(int level) const;
    const CashBackActivityData& GetRow() const { return GetRow(GetDisplayLevel()); }
    void PostSpin(const BookedRound& round);
    void NotePurchase(IAPData& purchase);

    std::shared_ptr<const CashBackActivitySheet> _levels; // in order; the last one comes again and again
    bool _countSmallGame = false;
    std::vector<std::string> _appointMachine;           // if only bonus games count
    std::unique_ptr<MissionCountHandler> _countHandler; // if not
};

// Single precision, halves to even: what comes back is defined by this rounding.
std::uint64_t CashBackOf(std::uint64_t win, float share);
