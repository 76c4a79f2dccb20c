/*
 * Draws the packs of the chain as taken, next or locked, and passes a click on one to
 * ChargeActivity. Open starts listening for the end of the event, and Show listens for moves of
 * the chain and fills the cells. Each move then fills them again or closes the window. A cell
 * keeps only its index; the rest is read anew from the activity and its count of taken packs.
 */
#include "activities/charge/ChargeActivityView.h"

#include "activities/charge/rules/ChargeActivity.h"
#include "activities/rules/ActivityManager.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/MultiTextCountdown.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    ChargeActivityCellView,
    FIELD(GrayRoot),
    FIELD(Lock),
    FIELD(Taken),
    FIELD(EffectGob),
    FIELD(BuyGetCoin),
    FIELD(_priceText),
    FIELD(_buyButton),
    OPERATION(OnBuyButtonClick))
COMPONENT_TYPE(ChargeActivityView, FIELD(m_ChargeActivityCells), FIELD(CountDownTime))

using namespace engine;

namespace {

constexpr Color kGray{128, 128, 128}, kWhite{255, 255, 255};

} // namespace

// With buyIndex 1, cell 0 is gray, marked as taken and has no button. Cell 1 is white, with the
// effect and a button that works. Cells 2 and 3 are gray and locked, and show a button that cannot
// be used.
void ChargeActivityCellView::UpdateView(const ChargeActivity& activity, int buyIndex, int myIndex) {
    _index = myIndex;
    const std::string product = activity.GetProductId(myIndex);
    // A free pack has no product, so the catalog is not asked for its price.
    _priceText->text = activity.IsFree(myIndex)
        ? "FREE"
        : StringUtility::GetPriceTextByProductIap(IAPCatalogConfig::Instance().FindIAPItemByID(product));
    _buyButton->interactable = myIndex == buyIndex;
    _buyButton->GetNode().SetActive(myIndex >= buyIndex);
    BuyGetCoin->text = StringUtility::FormatNumberStringWithComma(activity.GetCredits(myIndex));
    Lock->SetActive(myIndex > buyIndex);
    Taken->SetActive(myIndex < buyIndex);
    EffectGob->SetActive(myIndex == buyIndex);
    TurnGray(myIndex != buyIndex);
}

void ChargeActivityCellView::TurnGray(bool isGray) {
    std::vector<Graphic*> graphics;
    GrayRoot->GetAllBelow(graphics);
    // The color is overwritten, not mixed, so graphics below GrayRoot cannot keep a tint of their
    // own.
    for (Graphic* graphic : graphics)
        graphic->color = isGray ? kGray : kWhite;
}

void ChargeActivityCellView::OnBuyButtonClick() {
    AudioManager::PlaySound(AudioType::Click);
    // The index may be out of date by the time of the click; StartPurchase compares it with the
    // count again.
    if (auto* activity = ActivityManager::Opened<ChargeActivity>())
        activity->StartPurchase(_index);
}

void ChargeActivityView::Open() {
    // Set up here and not in Show, since the event can end while the window still waits to be
    // shown.
    TovrelEventManager::instance().AddListener(this, &ChargeActivityView::OnActivityStateChange);
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    // Starts the pause of ShouldPopActiveWindow, also when the player has opened the window from
    // the billboard.
    records.LastPopChargeActivityTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
    records.Save();
    PopUpWithExitButton::Open();
}

void ChargeActivityView::Show() {
    PopUpWithExitButton::Show();
    auto* activity = ActivityManager::Opened<ChargeActivity>();
    if (!activity)
        return; // testers look at the window at any time
    activity->OnActivityStateChange.Add(this, &ChargeActivityView::ActiveCell);
    UpdateView();
}

void ChargeActivityView::UpdateView() {
    // Needs an open activity: Show has checked for one, and ActiveCell is called by the event of
    // one that is open.
    const auto& activity = *ActivityManager::Opened<ChargeActivity>();
    CountDownTime->StartTimer(ActivityManager::Instance().GetActivityLastTime(ActivityType::Charge));
    // There must not be more cells than rows in the table, as each cell reads the row of its
    // index. OpenActivity guarantees PackCount rows.
    for (std::size_t i = 0; i < m_ChargeActivityCells.size(); ++i)
        m_ChargeActivityCells[i]->UpdateView(activity, ChargeActivity::CurCount(), static_cast<int>(i));
}

void ChargeActivityView::ActiveCell() {
    if (ChargeActivity::CanBuy())
        UpdateView();
    else
        Close();
}

void ChargeActivityView::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType == ActivityType::Charge && !event.IsOpening)
        Close();
}
