#include "store/piggy_banks/NewPiggyBankPurchaseView.h"

#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/NewPiggyBankConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/gifts/StoreStampController.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/StoreManager.h"
#include "store/rules/StoreModel.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(
    NewPiggyBankPurchaseView,
    FIELD(_pig),
    FIELD(_pigImage),
    FIELD(_displayCoinsText),
    FIELD(_priceText),
    FIELD(_titleText),
    FIELD(_titleTextStrings),
    FIELD(_offer),
    FIELD(_tapMask),
    FIELD(_tapToBreakTip),
    FIELD(_rewardCoinsFrame),
    FIELD(_rewardCoinsTextTick),
    OPERATION(BuyButtonOnClick),
    OPERATION(TapMaskButtonOnClick))

void NewPiggyBankPurchaseView::OnStart() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &NewPiggyBankPurchaseView::OnPurchaseSuccess);
    events.AddListener(this, &NewPiggyBankPurchaseView::OnPiggyBankChange);
    _pig->onPanelPop.Add(this, &NewPiggyBankPurchaseView::ShowReward);
    _pig->onBreakEnd.Add(this, [] { StoreStampController::Instance().LetSealsCome(); });
}

void NewPiggyBankPurchaseView::OnEnable() {
    StoreModel::Instance().OpenStore(StoreType::PiggyBank);
}

// Who goes without breaking the pig has its credits all the same.
void NewPiggyBankPurchaseView::OnDisable() {
    StoreModel::Instance().CloseStore(StoreType::PiggyBank);
    if (_state != DisplayState::Idle)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void NewPiggyBankPurchaseView::Open(int level) {
    _level = level;
    _pigImage->sprite = "Images/UI/PiggyBank/" + std::to_string(level);
    GetNode().SetActive(true);
    UpdateView(DisplayState::Idle);
}

void NewPiggyBankPurchaseView::UpdateView(DisplayState state) {
    _state = state;
    _pig->Show(state);
    for (const auto& part : _offer)
        part->SetActive(state == DisplayState::Idle);
    _tapMask->SetActive(state == DisplayState::ReadyToBreak);
    _tapToBreakTip->SetActive(state == DisplayState::ReadyToBreak);
    _rewardCoinsFrame->SetActive(false); // until they are free
    ShowCoins();
}

void NewPiggyBankPurchaseView::ShowCoins() {
    _displayCoinsText->text = StringUtility::FormatNumberStringWithComma(GetCoins());
    _titleText->text = _titleTextStrings[IsFull() ? 0 : 1];
    _priceText->text =
        StringUtility::GetPriceTextByProductIap(IAPCatalogConfig::Instance().FindIAPItemByID(GetProductId()));
}

void NewPiggyBankPurchaseView::BuyButtonOnClick() {
    AudioManager::PlaySound(AudioType::Click);
    StoreManager::Instance().InitiatePurchase(GetProductId());
}

void NewPiggyBankPurchaseView::OnPurchaseSuccess(const BuyPiggyBankSuccessEvent& event) {
    if (!IsLive())
        return;
    _purchaseRewards = event.Credits;
    UpdateView(DisplayState::ReadyToBreak);
}

void NewPiggyBankPurchaseView::TapMaskButtonOnClick() {
    UpdateView(DisplayState::Broken);
}

void NewPiggyBankPurchaseView::ShowReward() {
    _rewardCoinsFrame->SetActive(true);
    _rewardCoinsTextTick->StartTick(0, _purchaseRewards, _pig->SecondsLeft());
}

std::string NewPiggyBankPurchaseView::GetProductId() const {
    const NewPiggyBankData* bank = NewPiggyBankConfig::Instance().GetDataByLevel(_level);
    return bank ? std::to_string(bank->ProductId) : "";
}

std::uint64_t NewPiggyBankPurchaseView::GetCoins() const {
    return NewPiggyBankManager::Instance().GetCoinsByLevel(_level);
}

bool NewPiggyBankPurchaseView::IsFull() const {
    return NewPiggyBankManager::Instance().IsBankFull(_level);
}
