#pragma once
#include "config/ConfigTable.h"
#include "tables/OneTimeOfferData.h"

struct PaySuccessEvent;

// The one-time offer: a ladder of packages, each sold once, the next after the one before. Running out of
// credits arms it. Some days later it may open a window of some hours in which it can be bought, and some
// days after that another one. A player has one row of the table for good.
class OneTimeOfferManager : public ConfigTable<OneTimeOfferManager, OneTimeOfferData, SystemConfig> {
public:
    static constexpr const char* Name = "OneTimeOffer";
    static void Check(const std::vector<OneTimeOfferData>& rows, const TellMistake& tell);

    enum class ShowPosition { Deal, Login, CloseStore, OutOfCredits, InMainMap };

    void Init();

    // Whether it may show there. To ask is an occasion, and only every so many of them bring it; those of
    // deals don't count.
    bool CheckShowConditions(ShowPosition position);
    void TriggerOneTimeOffer(); // the player has run out of credits
    void RefreshTime();         // the player sees it; its time begins, unless it is running

    std::uint64_t EndShowTime() const;             // seconds since 1970; 0 if its time hasn't begun
    std::string GetId() const;                     // of the product on sale; empty without a table
    bool IsStep(const std::string& product) const; // of the player's ladder

private:
    const OneTimeOfferData* ConfigData() const; // null without a table
    void DrawConfig();
    bool CheckShowLocation(ShowPosition position);
    bool InShowTime();
    void OnPaySuccess(const PaySuccessEvent& event);

    bool _triggerNewUser = false; // in this run
};
