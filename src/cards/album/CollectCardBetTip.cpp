/*
 * Shows a bubble after a change of bet, with the stars that its cards can have, and shrinks it
 * away after a while. _bubble runs through growing, waiting and leaving, while _stars lets the
 * stars appear beside it. A new bet or CloseBetTip stops whatever _bubble is doing and starts it
 * on something else.
 */
#include "cards/album/CollectCardBetTip.h"

#include "cards/rules/CollectCardManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"

using namespace engine;

COMPONENT_TYPE(
    CollectCardBetTip,
    FIELD(ScaleParentObject),
    FIELD(MAXBetTips),
    FIELD(OtherBetTips),
    FIELD(Cardpackage),
    FIELD(NoCard),
    FIELD(Stars))

namespace {

constexpr float kGrow = 0.2f, kStar = 0.15f, kShrink = 0.64f; // seconds

} // namespace

bool CollectCardBetTip::ShowBetTip(ShowTipsType occasion) {
    if (occasion != ShowTipsType::BetChanged)
        return false;
    const GameData& game = MachineController::Instance().GameData();
    _showStarNumber = CollectCardManager::Instance().GetMaxStarByBet(game.BetAmount());
    MAXBetTips->SetActive(game.IsBetHighest());
    OtherBetTips->SetActive(!game.IsBetHighest());
    Cardpackage->SetActive(_showStarNumber > 0);
    NoCard->SetActive(_showStarNumber == 0);
    _bubble.Stop();
    _bubble = Start(Stay());
    return true;
}

// It may still be there from the last bet, with its stars.
Step CollectCardBetTip::Stay() {
    // Only a hidden bubble starts flat; one still on screen grows on from its present height.
    if (!ScaleParentObject->IsActiveSelf())
        ScaleParentObject->SetScale({1, 0, 1});
    ScaleParentObject->SetActive(true);
    _isShowTip = true;
    co_await ScaleTo(ScaleParentObject, {1, 1, 1}, kGrow);
    _stars = Start(ShowStars());
    // The time for growing is part of _stayTime.
    co_await Seconds(_stayTime - kGrow);
    co_await Leave();
}

Step CollectCardBetTip::ShowStars() {
    // When a bet with three stars follows one with five, indices 4 and 3 are hidden and the others
    // stay.
    for (int i = static_cast<int>(Stars.size()) - 1; i >= _showStarNumber; --i)
        Stars[static_cast<std::size_t>(i)]->SetActive(false);
    for (int i = 0; i < _showStarNumber; ++i) {
        Node* star = Stars[static_cast<std::size_t>(i)];
        if (star->IsActiveSelf()) {
            star->SetScale({1, 1, 1}); // the next bet may have come while it grew
            continue;
        }
        star->SetScale({0, 0, 1});
        star->SetActive(true);
        co_await ScaleTo(star, {1, 1, 1}, kStar);
    }
}

void CollectCardBetTip::CloseBetTip() {
    if (!_isShowTip)
        return;
    _bubble.Stop();
    _bubble = Start(Leave());
}

Step CollectCardBetTip::Leave() {
    // From here on CloseBetTip does nothing, so it can't start the shrinking over.
    _isShowTip = false;
    _stars.Stop();
    co_await ScaleTo(ScaleParentObject, {1, 0, 1}, kShrink);
    ScaleParentObject->SetActive(false);
    // They are hidden now so that they grow one by one again in the next bubble.
    for (const Ref<Node>& star : Stars)
        star->SetActive(false);
}
