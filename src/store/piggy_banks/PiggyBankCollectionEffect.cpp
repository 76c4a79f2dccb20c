/*
 * Keeps a small pig in step with the piggy banks and lets coins fall into it when they gain
 * something. A change event first refreshes the text and the full or not-full look, then may start
 * the effect. The active flag of the coins' node is the sign that the effect is running: a gain
 * sets it, the end of the clip clears it.
 */
#include "store/piggy_banks/PiggyBankCollectionEffect.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "store/rules/NewPiggyBankManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(ShowPiggyBank, OPERATION(ShowPiggyBankUi))
COMPONENT_TYPE(
    PiggyBankCollectionEffect,
    FIELD(EffectAnimator),
    FIELD(PigAnimator),
    FIELD(NotFull),
    FIELD(FullObject),
    FIELD(_coinsText))

void ShowPiggyBank::ShowPiggyBankUi() {
    AudioManager::PlaySound(AudioType::Click);
    NewPiggyBankUIController::TryShowNewPiggyBankWindow(/*forceToOpen=*/true);
}

void PiggyBankCollectionEffect::OnStart() {
    TovrelEventManager::instance().AddListener(this, &PiggyBankCollectionEffect::OnPiggyBankChange);
    TovrelEventManager::instance().AddListener(this, &PiggyBankCollectionEffect::OnUserDataLoad);
    EffectAnimator->onEnd.Add(this, &PiggyBankCollectionEffect::OnEffectEnd);
}

// The classic piggy bank goes on filling when all these are full.
void PiggyBankCollectionEffect::OnPiggyBankChange(const PiggyBankChangeEvent& event) {
    UpdatePig();
    engine::Node& coins = EffectAnimator->GetNode();
    // A gain that comes while coins still fall changes the text but doesn't restart the effect.
    if (event.ChangeValue <= 0 || coins.IsActive() || NewPiggyBankManager::Instance().IsAllBanksFull())
        return;
    PigAnimator->SetTrigger("play");
    coins.SetActive(true);
}

void PiggyBankCollectionEffect::OnEffectEnd(const std::string&) {
    // Without this the node would stay active and OnPiggyBankChange would start no further effect.
    EffectAnimator->GetNode().SetActive(false);
}

void PiggyBankCollectionEffect::UpdatePig() {
    const NewPiggyBankManager& banks = NewPiggyBankManager::Instance();
    // Level 1 alone decides the look, however full the higher banks are.
    const bool isFull = banks.IsBankFull(1);
    NotFull->SetActive(!isFull);
    FullObject->SetActive(isFull);
    _coinsText->text = StringUtility::FormatNumberToKMB(banks.GetCurrentCoins());
}
