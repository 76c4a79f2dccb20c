/*
 * Sells the Super VIP card and, to those who have it, shows its benefits and its last day. Show
 * begins a store visit and draws the texts through UpdateUI, which runs again when the VIP state
 * changes, so an open window turns from offer to access by itself. A restore reports back through
 * an event, and only an empty result is told to the player. Machines that the card opens are asked
 * for in Hide, once the window is out of the way.
 */
#include "store/offers/SuperVipController.h"

#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "config/VIPConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/LobbyEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/VIPSystem.h"
#include "store/StoreController.h"
#include "store/rules/StoreManager.h"
#include "store/rules/StoreModel.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ScriptEffect.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(
    SuperVipController,
    FIELD(CreditsText),
    FIELD(StoreText),
    FIELD(DailyBonusText),
    FIELD(HourlyBonusText),
    FIELD(Offer),
    FIELD(Access),
    FIELD(PriceText),
    FIELD(ExpireText),
    FIELD(NoRestore),
    OPERATION(OnSubscribeButtonDown),
    OPERATION(OnRestoreButtonDown))

namespace {

constexpr float kCountSeconds = 2;                    // of the credits that come with the card
constexpr float kFadeSeconds = 2, kNoticeSeconds = 2; // of the fades, both together, and in between

constexpr const char* kTemplate = "Map/VIP/SuperVipUI";

// Whoever had the card before is offered it again whatever his group says; for others the group's
// value has to be 1.
bool IsOffered() {
    return UserBasicData::Instance().WasSuperVIP || GroupConfig::Instance().GetSuperVIPCard() == 1;
}

} // namespace

void SuperVipController::TryShow() {
    if (UserDeviceLocalData::Instance().IsFirstEnterGame || UserBasicData::Instance().IsSuperVIP ||
        !IsOffered())
        return;
    auto* window = UIManager::Instance().LoadPopupAtPath(kTemplate)->Get<SuperVipController>();
    // Set before Open, as Show reads it for the visit.
    window->_openPosition = OpenPos::GameUp;
    window->Open();
}

bool SuperVipController::IsShowOnMapBar() {
    // Unlike TryShow, this stays true for a player who has the card, so he can still come back to
    // its benefits.
    return UserBasicData::Instance().IsSuperVIP || IsOffered();
}

void SuperVipController::OnStart() {
    TovrelEventManager::instance().AddListener(this, &SuperVipController::OnBuySuccess);
    StoreManager::Instance().SuperVIPChangeEvent.Add(this, &SuperVipController::UpdateUI);
    StoreManager::Instance().OnRestoreEndEvent.Add(this, &SuperVipController::OnRestoreEnd);
}

void SuperVipController::OnEnable() {
    // Pairs with CloseStore in OnDisable; both must name the same store type.
    StoreModel::Instance().OpenStore(StoreType::SuperVIP);
}

void SuperVipController::OnDisable() {
    StoreModel::Instance().CloseStore(StoreType::SuperVIP);
}

void SuperVipController::Show() {
    PopUpWithExitButton::Show();
    // Hands over the place and puts Lobby back in one step, so a later opening that doesn't come
    // from TryShow counts as one from the lobby.
    StoreController::Instance().BeginVisit(
        StoreType::SuperVIP, std::exchange(_openPosition, OpenPos::Lobby), /*isReported=*/false);
    NoRestore->alpha = 0;
    UpdateUI();
}

void SuperVipController::OnBuySuccess(const BuySuccessEvent& event) {
    // Purchases of other products arrive here as well, and the card may be paid for after the
    // window has gone. Neither may start the counting of credits.
    if (!IsLive() || event.IAP->ID != StoreManager::SuperVipCardProductID)
        return;
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kCountSeconds, -1});
}

// His new machines open before his eyes.
void SuperVipController::Hide() {
    PopUpWithExitButton::Hide();
    if (!UserBasicData::Instance().IsSuperVIP)
        return;
    const std::vector<std::string> machines =
        MachineUnlockSettingConfig::Instance().GetLockedVipMachineList();
    // With nothing locked there is nothing to ask for, so no event goes out with an empty list.
    if (!machines.empty())
        TovrelEventManager::instance().Raise(AskUnlockMachineEvent{machines});
}

void SuperVipController::UpdateUI() {
    const IAPCatalogConfig& catalogue = IAPCatalogConfig::Instance();
    const IAPCatalogData* card = catalogue.FindIAPItemByID(StoreManager::SuperVipCardProductID);
    const VIPData* vip = VIPConfig::Instance().FindSuperVIPData();
    // If either row is missing, the texts and panels stay as they are.
    if (!card || !vip)
        return;
    const UserBasicData& player = UserBasicData::Instance();
    // Once he has the card, a text already there is kept: the amount he saw when buying doesn't
    // change when UpdateUI runs after the purchase. Only a window first drawn for an owner, with
    // the text still empty, fills it in.
    if (!player.IsSuperVIP || CreditsText->text.empty()) // later ones bring more, with what the card adds
        CreditsText->text =
            StringUtility::ConvertDigitalULongToString(catalogue.GetCreditsWithoutPromotion(*card));
    StoreText->text = VIPSystem::AdditionText(vip->StoreAddition);
    DailyBonusText->text = VIPSystem::AdditionText(vip->DailyBonusAddition);
    HourlyBonusText->text = VIPSystem::AdditionText(vip->HourBonusAddition);
    PriceText->text = StringUtility::GetPriceTextByProductIap(card);

    Offer->SetActive(!player.IsSuperVIP);
    Access->SetActive(player.IsSuperVIP);
    const std::string date = TimeUtility::ConvertDateTime2String(player.SuperVIPExpireDate());
    // Keeps what stands before the first space, the date without the time. If there is no space,
    // find returns npos and substr keeps the whole text.
    ExpireText->text = "Yours until " + date.substr(0, date.find(' '));
}

void SuperVipController::OnSubscribeButtonDown() {
    StoreManager::Instance().InitiatePurchase(StoreManager::SuperVipCardProductID);
}

void SuperVipController::OnRestoreButtonDown() {
    StoreManager::Instance().RestorePurchases();
}

void SuperVipController::OnRestoreEnd(bool isAnything) {
    if (isAnything)
        return;
    // A second tap may come while the notice still fades. The old run has to stop first, or both
    // would write the same alpha.
    _noRestore.Stop();
    _noRestore = Start(ScriptEffect::FadeInAndOut(
        [this](float alpha) { NoRestore->alpha = alpha; }, kFadeSeconds, kNoticeSeconds, 0, 1));
}
