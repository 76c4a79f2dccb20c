#pragma once
#include "cards/rules/AddCardResult.h"
#include "cards/season/CardSysStoreExtras.h"
#include "cards/season/CardSysWindowInfo.h"
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <string>
#include <vector>

namespace engine {
class Node;
}

class CardSeasonActivity;
class CardSysPopWindow;
struct ActivityStateChangeEvent;
struct ConsumeStarResult;
struct RewardNode;
struct ZvsCardData;
enum class ZvsCardRarity;

// Shows the card season: opens its windows, each in its turn, and gathers new cards for the summary.
class CardSysSeasonActivityController : public SimpleSingleton<CardSysSeasonActivityController> {
public:
    void Init();

    // --- windows. False without a season or template, and on the way to another scene.
    bool TryPopWindow(CardSysWindowType type, bool force, std::any about = {});
    void OpenWindow(CardSysPopWindow& window, CardSeasonActivity& season, CardSysWindowInfo info);
    void PopPrimaryView(); // the book; a tip if there is no season
    // After the one that is open now, or the next one to open. New cards come first.
    void AddToWindowList(CardSysWindowInfo info);
    void AfterCardSysWindowClosed(const CardSysPopWindow& window);
    // The cards that have come since the last one, if there are any. Nothing happens within a SummaryHold.
    void PopSummaryView(bool force);
    // Lists what was paid, if it was anything. Only with something to do later can the player put it off.
    bool TryOpenRewardTips(
        const std::vector<RewardNode>& rewards,
        const std::string& desc,
        bool force,
        Callback<> onCollectClick = {},
        Callback<> onLaterClick = {});
    static void CreateCardSysRewardTipsGrid(const RewardNode& reward, int count, engine::Node& parent);
    static std::string GetValueText(const RewardNode& reward); // empty if its description says it all
    void TryShowFrenzyChallenge(); // if the player has reached one that he hasn't seen

    // --- what the windows do and ask
    void UseWildCard(ZvsCardRarity rarity); // for the selected card
    static void PopConsumeStarFailTips(const ConsumeStarResult& result);
    std::vector<const ZvsCardData*> GetCollectedGroupCards(int groupId) const;
    std::string GetGroupCollectDetailById(int groupId) const; // 3/9
    float GetGroupCollectPercentById(int groupId) const;      // 0 to 1
    bool IsCardGroupAllCollected(int groupId) const { return GetGroupCollectPercentById(groupId) >= 1; }

    // The group that album and wild cards show, by its place; one beyond the last is the first.
    int CurrentDisplayGroupIndex() const { return _currentDisplayGroup; }
    void SetCurrentDisplayGroupIndex(int index);
    int SelectingWildCardId() const { return _selectingWildCardId; }
    void SetSelectingWildCardId(int cardId);
    bool ShowNotOwedCards() const { return _showNotOwedCards; } // alone, among those to choose from
    void SetShowNotOwedCards(bool show);

    engine::Event<int> onSelectingWildCardIdChanged;
    engine::Event<bool> onShowNotOwedCardsChanged;
    engine::Event<int /*groupId*/> onPrimaryCellClick;
    engine::Event<> onBackToPrimaryView; // from the album

private:
    void OnActivityEventChange(const ActivityStateChangeEvent& event);
    void AfterOpenActivity();
    void AfterCloseActivity();

    void OnAddCard(const AddCardResult& result, bool add);
    void OnGroupsCompleted(const std::vector<int>& groups);
    void OnAllCompleted(int cycle);
    void OnReachTargets(int count);

    engine::Ref<CardSeasonActivity> _activity; // null if none is open
    std::vector<AddCardResult> _preShowAddCardResults;
    std::vector<CardSysWindowInfo> _waitingWindowInfos;      // the next one first
    std::vector<engine::Ref<CardSysPopWindow>> _openWindows; // some are gone
    CardSysStoreExtras _storeExtras;
    int _currentDisplayGroup = 0;
    int _selectingWildCardId = 0;
    bool _showNotOwedCards = false;
    int _frenzyChallengeTarget = 0; // golden cards since the player was last led to the challenges
};
