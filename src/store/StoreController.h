#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreAnalysisData.h"

#include <map>
#include <set>
#include <string>

class NoCollectionErrorObject;
class StoreTips;
enum class PurchaseFailureReason;
enum class StoreTipType;
enum class StoreType;

enum class BigStorePanelType { Buy, Deal };

// Where a store was opened, for the reports.
ENUM(OpenPos, Auto, EnterLobby, GameUp, Lobby, GameBelow, EpicWin, Club = 10)

// What players see of their purchases, and what these bring them.
class StoreController : public SimpleSingleton<StoreController> {
public:
    void Init();

    // The window with all packages and deals, which forces the open one shut.
    // A visit for the sake of a discount has its id: the packages bring more until it is used.
    void TryShowBigStore(
        BigStorePanelType panel = BigStorePanelType::Buy, int discountId = 0, OpenPos position = Here());
    void TrySwitchBigStore(BigStorePanelType panel, int discountId = 0); // if it is open
    void TryCloseBigStore(Callback<> closeAction); // the same; the action leads the player somewhere else
    // The small one for players without credits, if it has something for this player.
    static void TryShowOOCStore();

    // A store has opened, and needs its prices. Until another one does, the reports of purchases name it.
    void BeginVisit(StoreType entrance, OpenPos position, bool isReported = true);
    void EndVisitWithoutHandle(std::int64_t seconds); // the player has tried to buy nothing
    engine::Event<> OnBigStoreClose;                  // the player has closed it
    static OpenPos Here();                            // in a machine or in the lobby

    void TryShowBuyTips(StoreTipType type, std::uint64_t credits = 0, std::uint64_t vipPoints = 0);
    void CloseBuyTips();
    bool IsAtLeastOneTipShow() const;

private:
    bool IsThanking() const;
    void EndWaiting(); // for a purchase; the thanks for another one stay until the player has read them
    void OnStartPrePurchase(const std::string& id, bool isNotReady);
    engine::Step WaitForStore();
    void StopWaitingForStore();
    void OnStartPurchase(const IAPData& purchase);
    void OnPurchaseSuccess(const IAPData& purchase);
    void OnPurchaseLater(const IAPData& purchase);
    void OnPurchaseGranted(const IAPData& purchase);
    void OnPurchaseFailed(const IAPData& purchase, PurchaseFailureReason reason);
    void OnPurchaseCancle(const IAPData& purchase);
    void ReportFailure(const IAPData& purchase, PurchaseFailureReason reason);
    void NoteForReports(const IAPData& purchase, std::string_view failure = "");
    void OnPurchaseDelayed();
    void OnRestoreEnd(bool) { EndWaiting(); }

    StoreAnalysisData _currStoreAnalysisData;
    engine::Ref<StoreTips> _storeTips;
    engine::Ref<NoCollectionErrorObject> _noStore; // tells that the store isn't ready
    engine::StepHost _timers;
    engine::StepHandle _pendingTimer; // until the player hears that the store isn't ready
    std::uint64_t _thankedFor = 0;    // credits, by the open tip: of all payments that came through meanwhile
    struct Granted {
        GrantedPurchase What;
        StoreAnalysisData Visit; // that it was made in: the next store may open meanwhile
    };
    std::map<std::string, Granted> _granted; // by their keys, until they are saved
    std::set<std::string> _toldToWait;       // keys of paid purchases that can't be granted or saved yet
    bool _hasUsedDiscount = false;           // by the purchase that is being granted
};
