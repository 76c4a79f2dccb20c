/*
 * Draws a row of piggy banks and handles taps on them. The bar redraws its items when it is
 * enabled and when a bank changes; each item then compares its own level with the manager's
 * current one. A tap on a bank in reach opens the purchase view, and a tap on a locked one shows a
 * note for three seconds. The bar closes the notes of all items first, so that one is up at a
 * time.
 */
#include "store/piggy_banks/PiggyBanksBar.h"

#include "config/IAPCatalogConfig.h"
#include "config/NewPiggyBankConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    NewPiggyBankBarItem,
    OPTIONAL(_window),
    OPTIONAL(_bar),
    FIELD(_level),
    FIELD(_maxedOutTagGob),
    FIELD(_disabledBoxGob),
    FIELD(_flowLightGob),
    FIELD(_lockGob),
    FIELD(_pigImage),
    FIELD(_priceText),
    FIELD(_coinsText),
    FIELD(_animator),
    FIELD(_grayImages),
    OPERATION(PigButtonOnClick))
COMPONENT_TYPE(PiggyBanksBar, FIELD(pigs))

namespace {

constexpr double kBoxSeconds = 3;
constexpr Color kGray{128, 128, 128, 255};

} // namespace

bool NewPiggyBankBarItem::CheckNormalState() const {
    // With current level 2, banks 1 and 2 are in reach and 3 is locked.
    return _level <= NewPiggyBankManager::Instance().GetCurrentLevel();
}

void NewPiggyBankBarItem::UpdateView() {
    const NewPiggyBankManager& banks = NewPiggyBankManager::Instance();
    const NewPiggyBankData* bank = NewPiggyBankConfig::Instance().GetDataByLevel(_level);
    // A level without a row leaves the item as it was.
    if (!bank)
        return;
    const bool isInReach = CheckNormalState();
    _maxedOutTagGob->SetActive(isInReach && banks.IsBankFull(_level));
    _flowLightGob->SetActive(isInReach);
    _lockGob->SetActive(!isInReach);
    _pigImage->sprite = "Images/UI/PiggyBank/" + std::to_string(_level);
    _priceText->text = StringUtility::GetPriceTextByProductIap(
        IAPCatalogConfig::Instance().FindIAPItemByID(std::to_string(bank->ProductId)));
    _coinsText->GetNode().SetActive(isInReach);
    _coinsText->text = StringUtility::ConvertNumberToStringWithoutDot(
        banks.GetCoinsByLevel(_level), /*useK=*/false, /*useM=*/true, /*useB=*/true);
    // The default colour undoes the grey once the bank is in reach.
    for (const auto& image : _grayImages)
        image->color = isInReach ? Color{} : kGray;
    // The bank may just have come into reach, so a note that says otherwise must go, along with
    // its timer.
    HideDisabledBox();
}

void NewPiggyBankBarItem::PigButtonOnClick() {
    AudioManager::PlaySound(AudioType::Click);
    if (CheckNormalState())
        return _window->EnterPurchaseView(_level);
    // This also stops the item's own timer. Otherwise a second tap after 2 seconds would have its
    // note closed by the first timer 1 second later.
    _bar->HideAllDisabledBoxes();
    Start(ShowDisabledBox());
    _animator->SetTrigger("click");
}

Step NewPiggyBankBarItem::ShowDisabledBox() {
    _disabledBoxGob->SetActive(true);
    co_await Seconds(kBoxSeconds);
    _disabledBoxGob->SetActive(false);
}

void NewPiggyBankBarItem::HideDisabledBox() {
    StopSteps();
    _disabledBoxGob->SetActive(false);
}

void PiggyBanksBar::OnStart() {
    TovrelEventManager::instance().AddListener(this, &PiggyBanksBar::OnPiggyBankChange);
}

void PiggyBanksBar::UpdateView() {
    for (const auto& pig : pigs)
        pig->UpdateView();
}

void PiggyBanksBar::HideAllDisabledBoxes() {
    for (const auto& pig : pigs)
        pig->HideDisabledBox();
}
