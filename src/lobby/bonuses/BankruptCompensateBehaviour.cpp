/*
 * Works out the compensation each time the window is shown and holds it in _collectCredits until
 * the button's event pays it out. The amount depends on what the player has paid in total and on
 * the number of purchases, measured against kPurchases.
 */
#include "lobby/bonuses/BankruptCompensateBehaviour.h"

#include "config/BankruptCompensateConfig.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/bonuses/BonusButton.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(BankruptCompensateBehaviour, FIELD(_coinText), FIELD(_collectButton))

namespace {

constexpr int kPurchases[] = {0, 3, 10}; // from which on the table gives more

} // namespace

void BankruptCompensateBehaviour::OnStart() {
    _collectButton->OnClickEvent.Add(this, &BankruptCompensateBehaviour::OnCollectCredits);
}

void BankruptCompensateBehaviour::Show() {
    const UserBasicData& player = UserBasicData::Instance();
    _collectCredits = BankruptCompensateConfig::Instance().GetCompensateCredits(
        player.TotalPayAmount, player.BuyNumber, kPurchases);
    _coinText->text = StringUtility::FormatNumberStringWithComma(_collectCredits);
    // At zero the button doesn't offer to collect.
    _collectButton->ChangeButtonState(_collectCredits > 0);
    PopUpWithExitButton::Show();
}

void BankruptCompensateBehaviour::OnCollectCredits() {
    // Takes the amount and leaves zero behind in one go, before anything else runs: if 5000 were
    // due, a second click while the window closes would add 0.
    const auto credits = static_cast<std::uint64_t>(std::exchange(_collectCredits, 0));
    CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::PayUserBackruptCompesation);
    Close();
    // Raised after the credits have been added, so that listeners find the new balance.
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}
