/*
 * Puts the club's marks in places outside its own window: an entrance in machines, a bet tip,
 * badges on store products and a line in the purchase tip. Init makes the badges and registers the
 * bet tip once, then events drive the rest. The entrance is there only in the game scene and while
 * the club's time is right; a scene load, a stage change or a refresh can add or remove it.
 */
#include "social/club/ClubMarks.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/presentation/BetTipController.h"
#include "social/club/ClubEntrance.h"
#include "social/rules/ClubManager.h"
#include "store/StoreTipsExtraGrid.h"
#include "store/packages/StoreExtraManager.h"
#include "ui/scenes/ScenesController.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(ClubStoreExtra, FIELD(PointsText))

namespace {

constexpr int kEntranceLevel = 3; // its place among the icons of events
constexpr int kBetTipLevel = 1;   // before the tips of the machine itself

} // namespace

// Expects zero or more: the cast would turn a negative number into a huge one.
void ClubStoreExtra::InitItemView(int points) {
    PointsText->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(points));
}

void ClubMarks::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &ClubMarks::OnLoadSceneFinished);
    events.AddListener(this, &ClubMarks::OnStageChange);
    NetworkTimeHelper::Instance().ServerTimeStartGottenEvent.Add(this, &ClubMarks::OnServerTimeStart);
    ClubManager& club = ClubManager::Instance();
    club.OnRefershClub.Add(this, &ClubMarks::OnRefreshClub);
    club.OnAddSpinChange.Add(this, &ClubMarks::OnAddSpinChange);
    club.OnPurchasePoints.Add(this, &ClubMarks::TryRegisterTipExtraGrid);
    BetTipController::Instance().RegisteBetTip({"Map/Tip/ClubBetTip", kBetTipLevel});
    RegisterStoreExtra();
}

// Not before: when an icon goes all others are shown anew, and would go along with the old scene.
void ClubMarks::OnLoadSceneFinished(const LoadSceneFinishedEvent&) {
    _clubEntrance.Remove();
    RegisterGameEntrance();
}

void ClubMarks::OnStageChange(const ClubStageChangeEvent& event) {
    // Other stages leave the entrance as it is.
    if (event.Stage == ClubStage::OutClub)
        _clubEntrance.Remove();
}

void ClubMarks::OnServerTimeStart() {
    // Only hidden here, not removed; OnRefreshClub makes it active again.
    if (_clubEntrance)
        _clubEntrance->GetNode().SetActive(false);
}

void ClubMarks::OnRefreshClub() {
    if (!ClubManager::IsRightTime())
        return _clubEntrance.Remove();
    RegisterGameEntrance();
    // Outside the game scene nothing was registered, so there may be no entrance to update.
    if (!_clubEntrance)
        return;
    _clubEntrance->GetNode().SetActive(true);
    _clubEntrance->UpdateSpinProgress(); // it may be another player
}

void ClubMarks::OnAddSpinChange(int points) {
    if (!_clubEntrance)
        return;
    // A change without a gain still moves the progress, but shows no number.
    if (points > 0)
        _clubEntrance->ShowAddPoints(points);
    _clubEntrance->UpdateSpinProgress();
}

void ClubMarks::RegisterGameEntrance() {
    // Both conditions are checked here, so callers may ask in any scene.
    if (ScenesController::GetCurrSceneName() == ScenesController::GameSceneName && ClubManager::IsRightTime())
        _clubEntrance.Show("Map/ClubSystem/ClubEntrance", kEntranceLevel);
}

void ClubMarks::RegisterStoreExtra() {
    for (const auto& [product, points] : ClubManager::Instance().Config().GetAllIPAIdsSetting()) {
        // Each product gets its own badge, which is then handed to the store's manager.
        engine::Node* badge = UIUtility::CreateObj("Map/ClubSystem/ClubStoreExtra");
        badge->Get<ClubStoreExtra>()->InitItemView(points);
        StoreExtraManager::Instance().RegisteActivityExtraReward(product, {badge});
    }
}

void ClubMarks::TryRegisterTipExtraGrid(int points) {
    // Only the newest purchase has a grid: after +100 and then +500, the first is destroyed and
    // "+500" remains. The container is given the new one each time.
    if (_tipExtraGrid)
        _tipExtraGrid->GetNode().Destroy();
    _tipExtraGrid = UIUtility::CreateObj("Map/ClubSystem/TipGiftClub")->Get<StoreTipsExtraGrid>();
    _tipExtraGrid->SetGrid("+" + std::to_string(points), "Club Points");
    StoreTipsExtraGridContainer::Instance().AddGrid(_tipExtraGrid);
}
