#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"
#include "store/rules/PurchaseGrants.h"

#include <string>

struct CreditsChangeEvent;
struct LoadSceneFinishedEvent;
struct UserDataLoadEvent;

// What a player is offered to get back.
struct ReviveOffer {
    std::string ProductId;
    std::uint64_t Credits = 0, LastCredits = 0; // that he has, and would have again
    std::uint64_t Seconds = 0;                  // since he had them
};

// Watches the player's credits against those that he had up to half an hour ago. If most of them are gone, he
// is offered to buy them back: once in each visit to a machine. What a purchase gives back stands in its
// tokens.
class ReviveActivityManager : public SimpleSingleton<ReviveActivityManager> {
public:
    void Init();

    engine::Event<const ReviveOffer&> OnTargetAchieveCall;

    // Within the save of the purchase.
    GrantedPurchase Grant(const IAPCatalogData& row, const IAPData& purchase);

    // What a purchase gives back; none if its tokens were lost.
    static std::optional<std::uint64_t> ResultOf(const IAPData& purchase);

private:
    void InitConstance();
    void RefreshConstance();
    engine::Step RefreshWhenOld();
    bool CheckTime() const;
    std::uint64_t TargetLine() const;
    void OnPlayerBalanceChange(const CreditsChangeEvent&);
    void OnUserDataLoad(const UserDataLoadEvent&) { InitConstance(); }
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void TryPopChargeWindow();
    void OnQuit();

    std::uint64_t _lastTime = 0, _lastBalance = 0; // the reference, in seconds since 1970
    bool _popLimited = false;                      // until the next machine
    engine::StepHost _steps;
};
