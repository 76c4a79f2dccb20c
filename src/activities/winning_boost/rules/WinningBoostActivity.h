#pragma once
#include "activities/rules/ActivityBase.h"
#include "engine/core/Event.h"
#include "tables/WinningBoostData.h"

#include <memory>

struct BookedRound;
struct BuySuccessEvent;
struct IAPData;

// The first part of the event's value.
enum class WinningBoostActivityState {
    WinningBoost = 1, // a share of each win, up to the cap in the second part
    TopWinMatch = 2,  // the best win, up to so many times its bet
};

// Some products of the store bring a buff that earns credits with each round, in the machine that the table
// names or in all. They come by mail when the buff is over.
//
// A boost of wins lasts some minutes, which further purchases prolong; all buffs of a run together earn the
// cap once. A match for the best win counts until the event ends, whatever time its buff shows.
//
// The player's records hold all of it. What ends after the event has closed, or comes before it has opened
// again, needs no open event.
class WinningBoostActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its table
    bool IsFirstOpen() const override;
    void FreshData() override;

    const std::vector<WinningBoostData>& Datas() const { return _sheet->DataArray; } // at least one row
    const std::string& MachineName() const { return Datas().front().MachineName; }   // empty for all
    bool CanActivityWork() const;                                                    // the machine shows
    bool CanUseBuffAt(const std::string& machine) const;

    static void OnBuySuccess(const BuySuccessEvent& event); // whether it is open or not

    // By mail, if there is anything. A match pays only when the run is over that the records know.
    static void CollectRewards(); // of a buff whose time is over
    static void MailRewardsOfLastActivity();
    static bool IsNowAmongActivityDuration(); // of that run
    static bool IsBuffOver();
    static bool CanAddBuff(float ratio); // of a match's packages only the largest counts

    engine::Event<> OnWinningBoostBuffStateChange;

private:
    void InitBuffHandler(); // by the event's value
    void NotePurchase(IAPData& purchase) const;
    const WinningBoostData* GetDataByProductId(const std::string& id) const;
    void PostSpin(const BookedRound& round);
    std::uint64_t GetMaxLimit() const;

    std::shared_ptr<const WinningBoostSheet> _sheet;
};
