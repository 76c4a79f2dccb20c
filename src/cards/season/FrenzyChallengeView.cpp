/*
 * Lays out a row of card slots with reward markers along it, fills it up to a count, and lets the
 * cards that the player has not seen yet pop in one after the other. Show picks the count and has
 * InitProgress create the slots; the text and the animation read _slots, so they have to come
 * after it. The main button closes the window and collects through the season's context, while the
 * info buttons only switch a panel on and off.
 */
#include "cards/season/FrenzyChallengeView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"

#include <algorithm>

COMPONENT_TYPE(FrenzyChallengeProgressGrid, FIELD(progressGob), FIELD(progressAnim))
COMPONENT_TYPE(
    FrenzyChallengeRewardCell, FIELD(CollectCountText), FIELD(FreeSpinTimesText), FIELD(reachedGob))
COMPONENT_TYPE(
    FrenzyChallengeView,
    FIELD(progressRoot),
    FIELD(AnchorRoot),
    FIELD(buttonText),
    FIELD(progressText),
    FIELD(_infoGob),
    FIELD(_autoCollect),
    OPERATION(OnButtonClick),
    OPERATION(OnInfoButtonClick),
    OPERATION(OnInfoCloseButtonClick))

using namespace engine;

void FrenzyChallengeRewardCell::UpdateView(const CardSysConfig::CollectReward& reward, bool isReached) {
    CollectCountText->text = std::to_string(reward.collect_count);
    FreeSpinTimesText->text = std::to_string(reward.freespin_times);
    reachedGob->SetActive(isReached);
}

void FrenzyChallengeView::Show() {
    Base::Show();
    const int target = About<int>();
    const int seen = _context->SeasonUserData().gotFrenzyChallenge;
    // A target above 0 is shown as given; otherwise the count is taken from the cards collected so
    // far.
    const int count =
        target > 0 ? target : static_cast<int>(_context->GetCollectedCardIds(false, true).size());
    _autoCollect->SetActive(target > 0);
    InitProgress(count);
    progressText->text = std::to_string(count) + "/" + std::to_string(_slots.size());
    buttonText->text = _context->CanCollectFrenzyChallenges() ? "COLLECT" : "KEEP GOING";
    // The end is capped at the number of slots, as PopCards indexes _slots without a check. With 3
    // seen, a target of 5 and 10 slots, slots 3 and 4 pop.
    if (const int end = std::min(target, static_cast<int>(_slots.size())); seen < end) {
        Start(PopCards(seen, end));
        // Comes after seen was read, and PopCards has its range by value, so the refresh cannot
        // shorten the animation.
        _context->RefreshCheckedFrenzyChallenges();
    }
}

// The places share the width of their root, however many a season has.
void FrenzyChallengeView::InitProgress(int count) {
    const int all = static_cast<int>(CardSysConfig::Instance().GetCardDatas(false, true).size());
    // Counting at least 8 places keeps a short row from spreading out and avoids a division by
    // zero: 5 cards on a width of 800 stand 100 apart, not 160.
    const float pitch = progressRoot->Size().x / static_cast<float>(std::max(all, 8));
    // Centres the row on 0: with 5 slots and a pitch of 100, slot 0 is at -200, slot 2 at 0 and
    // slot 4 at 200.
    const auto place = [&](int slot) {
        return pitch * (static_cast<float>(slot) - static_cast<float>(all - 1) / 2);
    };
    for (int i = 0; i < all; ++i) {
        Node* slot = UIUtility::CreateObj("CardSys/FrenzySlot", progressRoot);
        // Slots shrink to fit but never grow: one that is 120 wide gets a scale of 0.75 at a pitch
        // of 90.
        const float scale = std::min(1.0f, pitch / slot->Size().x);
        slot->SetPosition({place(i), 0});
        slot->SetScale({scale, scale, 1});
        _slots.push_back(slot->Get<FrenzyChallengeProgressGrid>());
        _slots.back()->progressGob->SetActive(i < count);
    }
    for (const CardSysConfig::CollectReward& reward :
         CardSysConfig::Instance().Basic().frenzy_challenge_rewards) {
        Node* marker = UIUtility::CreateObj("CardSys/FrenzyReward", AnchorRoot);
        // Rewards count cards from 1 and slots from 0, so a reward for 5 cards belongs to slot 4.
        marker->SetPosition({place(reward.collect_count - 1), 0});
        marker->Get<FrenzyChallengeRewardCell>()->UpdateView(reward, reward.collect_count <= count);
    }
}

Step FrenzyChallengeView::PopCards(int begin, int end) {
    constexpr double kFirst = 0.3, kOthers = 0.1; // seconds
    // All new cards are hidden before the first wait, since InitProgress has already switched them
    // on and they would be seen before their turn.
    for (int i = begin; i < end; ++i)
        _slots[i]->progressAnim->SetTrigger("hide");
    for (int i = begin; i < end; ++i) {
        _slots[i]->progressAnim->SetTrigger("pop");
        co_await Seconds(i == begin ? kFirst : kOthers);
    }
}

void FrenzyChallengeView::OnButtonClick() {
    Close();
    _context->CollectFrenzyChallenges();
}

void FrenzyChallengeView::OnInfoButtonClick() {
    _infoGob->SetActive(true);
}

void FrenzyChallengeView::OnInfoCloseButtonClick() {
    _infoGob->SetActive(false);
}
