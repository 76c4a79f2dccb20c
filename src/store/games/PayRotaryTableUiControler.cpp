/*
 * Sells a spin of the wheel and shows what it won. OnStart begins the offer and fills wheel and
 * texts from PayRotaryTableSystem; the spin button starts the payment, and the purchase event
 * brings the cell and the credits that Roll then shows. Which nodes are active is also the
 * window's state: GoBack reads it to tell the question, the offer and the finished count apart.
 * Hide ends the offer.
 */
#include "store/games/PayRotaryTableUiControler.h"

#include "ads/rules/ADSShowManager.h"
#include "config/GroupConfig.h"
#include "config/PayRotaryTableConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/StoreController.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "ui/widgets/PrizeWheel.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PayRotaryTableUiControler,
    FIELD(PRtControler),
    FIELD(_offer),
    FIELD(_confirmPanel),
    FIELD(_spinStartButton),
    FIELD(_result),
    FIELD(TableExitButton),
    FIELD(CollectButton),
    FIELD(_levelStars),
    FIELD(_maxText),
    FIELD(_priceText),
    FIELD(_confirmPanelRewardText),
    FIELD(_confirmPanelPriceText),
    FIELD(AdTipText),
    FIELD(CoinNumText),
    OPERATION(OnSpinButtonClick),
    OPERATION(GoBack),
    OPERATION(OnStayButtonClick),
    OPERATION(OnExitButtonClick))

namespace {

constexpr float kCount = 2; // seconds

PayRotaryTableSystem& System() {
    return PayRotaryTableSystem::Instance();
}

} // namespace

void PayRotaryTableUiControler::Open() {
    SetBackAction([this] { GoBack(); });
    PopUpControler::Open();
}

void PayRotaryTableUiControler::OnStart() {
    TovrelEventManager::instance().AddListener(this, &PayRotaryTableUiControler::CheckPurchaseInfo);
    // The collect button appears when the count is done. GoBack closes the window by that button's
    // state, so the back key does nothing while the wheel turns or the credits count up.
    CoinNumText->completeHandler.Add(this, [this](NumberTickHandler&) {
        AudioManager::StopSound(AudioType::DailyBonusCreditsRollUp);
        CollectButton->SetActive(true);
    });
    StoreController::Instance().BeginVisit(StoreType::WheelOfLuck, OpenPos::Lobby);
    // The offer is begun before its prizes, level and product are read below.
    System().BeginOffer();

    std::vector<PrizeWheel::Cell> cells;
    // The size before the push is the index of the new cell, so the first row gets prize 0, the
    // second prize 1. There must be at least as many prizes as rows in the table.
    for (const PayRotaryTableData& cell : PayRotaryTableConfig::Instance().ListSheet())
        cells.push_back({cell.Angle, System().Prizes()[cells.size()]});
    PRtControler->SetCells(cells);
    // A level of 2 lights the stars 0 and 1; a level of 0 lights none.
    for (int i = 0; i < std::ssize(_levelStars); ++i)
        _levelStars[static_cast<std::size_t>(i)]->SetActive(i < System().GetWheelOfLuckID());

    const std::string most =
        StringUtility::ConvertDigitalULongToString(static_cast<std::uint64_t>(System().GetMaxReward()));
    const std::string price = StringUtility::GetPriceTextByProductIap(System().Product());
    _maxText->text = most;
    _confirmPanelRewardText->text = most;
    _priceText->text = price;
    _confirmPanelPriceText->text = "FOR ONLY " + price;
    AdTipText->text = StoreManager::GetAdTip();
}

void PayRotaryTableUiControler::OnSpinButtonClick() {
    System().PayForPlayingGame();
}

void PayRotaryTableUiControler::CheckPurchaseInfo(const OnStorePurchaseSucceed& purchase) {
    const PayRotaryTableSystem::Result result = *PayRotaryTableSystem::ResultOf(*purchase.Data);
    // Set before the wheel turns, so that Hide lets the coins fly even if the window closes during
    // the spin.
    _buySuccess = true;
    // The purchase may succeed while either the offer or the question is on the screen, so both
    // are hidden.
    _offer->SetActive(false);
    _confirmPanel->SetActive(false);
    TableExitButton->SetActive(false);
    _spinStartButton->SetActive(true);
    Start(Roll(result.Cell, result.Credits));
}

// The wheel does not choose: it turns to the cell that came with the purchase. The credits start
// counting once it stands still and the result has taken its place.
Step PayRotaryTableUiControler::Roll(int cell, std::uint64_t credits) {
    co_await PRtControler->TurnTo(cell);
    _spinStartButton->SetActive(false);
    _result->SetActive(true);
    AudioManager::PlaySound(AudioType::DailyBonusCreditsRollUp);
    CoinNumText->StartTick(0, credits, kCount);
}

// The first press on the offer asks, and a second one, on the question, leaves. After a spin it
// closes the window once the credits have been counted, and before that it is ignored.
void PayRotaryTableUiControler::GoBack() {
    if (_confirmPanel->IsActive())
        OnExitButtonClick();
    else if (_offer->IsActive())
        PopConfirmPanel();
    else if (CollectButton->IsActive())
        Close();
}

void PayRotaryTableUiControler::PopConfirmPanel() {
    _offer->SetActive(false);
    _confirmPanel->SetActive(true);
}

void PayRotaryTableUiControler::OnStayButtonClick() {
    _offer->SetActive(true);
    _confirmPanel->SetActive(false);
}

void PayRotaryTableUiControler::OnExitButtonClick() {
    // The window stays open until the ad is over, so a second click can come. It ends here, and
    // the wheel's level is not changed twice nor another ad requested.
    if (std::exchange(_isLeaving, true))
        return;
    System().SetWheelLevel(/*add=*/false);
    // The window may be gone when the ad ends, so the reference is tested first. The result of the
    // ad is ignored: the window closes either way.
    ADSShowManager::Instance().TryShowADS(AdMoment::InterstitialWheel, [self = Ref(this)](bool) {
        if (self)
            self->Close();
    });
}

// The credits count up, however the window closes.
void PayRotaryTableUiControler::Hide() {
    Leave(/*isForGood=*/true);
    if (_buySuccess)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    System().EndOffer();
}
