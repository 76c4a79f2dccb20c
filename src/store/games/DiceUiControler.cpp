/*
 * Runs the window that offers a paid roll of dice after a win. TryShow lets DiceManager decide on
 * the offer, Show and InitTexts put it on the screen, and the roll button only passes the wish on
 * to DiceManager. DiceGameStartEvent then brings the total and the credits, which Play shows step
 * by step: dice, factor, credits counting up. Hide stops this wherever it is and ends the offer.
 */
#include "store/games/DiceUiControler.h"

#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/DiceEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "store/StoreController.h"
#include "store/games/DiceControler.h"
#include "store/rules/DiceManager.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "ui/windows/UIManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    DiceUiControler,
    FIELD(DiceControler),
    FIELD(_sale),
    FIELD(_luck),
    FIELD(_quitButton),
    FIELD(_switchDiceCountObj),
    FIELD(_confirmLeavePage),
    FIELD(_xRatioEffect),
    FIELD(PaymentPage),
    FIELD(_diceInfoline2),
    FIELD(_diceInfoline5),
    FIELD(_diceInfoline6),
    FIELD(_extraCredits),
    FIELD(_rollText),
    FIELD(_switchToDiceCount),
    FIELD(_resultRatio),
    FIELD(_maxCreditsCanGetText),
    FIELD(_adTipText),
    FIELD(_winCredits),
    OPERATION(OnSwitchDiceCount),
    OPERATION(OnRollButtonClick),
    OPERATION(OnCloseButtonClick),
    OPERATION(OnSureLeave),
    OPERATION(OnCancelLeave))

namespace {

constexpr float kEffectTime = 2; // seconds in which the player admires the dice
constexpr float kRollUp = 2;     // and what they have brought
constexpr std::uint64_t kMostPips = 6;

DiceManager& Dice() {
    return DiceManager::Instance();
}

std::string TextOf(std::string_view key, const std::string& value) {
    return LocalizationConfig::Instance().GetValue(key, value);
}

std::string Amount(std::uint64_t credits) {
    return StringUtility::FormatNumberString(credits, /*addComma=*/true, /*useMillion=*/true);
}

} // namespace

bool DiceUiControler::TryShow(std::uint64_t winCredits, float ratio, WinType winType) {
    // The window opens only after DiceManager has agreed, because Show and InitTexts read the
    // offer from it.
    if (!Dice().TryPopDiceWindow(winCredits, ratio, winType))
        return false;
    UIManager::Instance().ShowPopup<DiceUiControler>("Game/Ui/DiceUi/DiceUi");
    return true;
}

void DiceUiControler::OnStart() {
    TovrelEventManager::instance().AddListener(this, &DiceUiControler::OnDiceGameStart);
}

void DiceUiControler::Show() {
    PopUpWithExitButton::Show();
    AudioManager::StopMachineBGM();
    AudioManager::PlaySound(AudioType::DiceBGM, /*loop=*/true);
    StoreController::Instance().BeginVisit(StoreType::CrazyDice, OpenPos::EpicWin);
    // OtherDice gives null if there is no other number of dice to choose, and the switch is then
    // hidden.
    _switchDiceCountObj->SetActive(Dice().OtherDice());
    _adTipText->text = StoreManager::GetAdTip();
    DiceControler->Wait(Dice().Offer().DiceData.DiceNum);
    InitTexts();
}

// The credits count up, however the window closes.
void DiceUiControler::Hide() {
    Leave(/*isForGood=*/true);
    ScoreAppSystem::Instance().SetClosePageTime(); // one request is enough for now
    AudioManager::StopSound(AudioType::DiceBGM);
    AudioManager::ResumeMachineBGM();
    AudioManager::StopSound(AudioType::CreditsRollUp); // the coins that fly now have their own
    // The coins fly only if the dice were rolled. The flag is cleared at the same time, so hiding
    // the window again does not raise the event twice for one roll.
    if (std::exchange(_haveRolled, false))
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    Dice().EndOffer();
}

// Runs when the window is shown and again after each switch of dice, since the lines depend on the
// number of dice and on the product.
void DiceUiControler::InitTexts() {
    const PlayerDiceData& offer = Dice().Offer();
    const bool isOneDice = offer.DiceData.DiceNum == 1;
    _diceInfoline2->text = TextOf(
        isOneDice ? "dice_infoTextLine2_oneDice" : "dice_infoTextLine2_twoDice", Amount(offer.WinCredits));
    if (const DiceData* other = Dice().OtherDice())
        _switchToDiceCount->text = std::to_string(other->DiceNum);
    _rollText->text = LocalizationConfig::Instance().GetValue("dice_rollText");
    _resultRatio->text = "?";
    const IAPCatalogData* product = Dice().Product();
    // Without a product the lines below, with extra credits, VIP points and price, are left as
    // they are.
    if (!product)
        return;
    const std::uint64_t extra = DiceManager::ExtraCredits(*product);
    _extraCredits->GetNode().SetActive(extra > 0);
    _extraCredits->text = TextOf("dice_extraCredits", Amount(extra));
    _diceInfoline5->text =
        TextOf("dice_infoTextLine5", std::to_string(IAPCatalogConfig::GetVIPPoint(*product)));
    _diceInfoline6->text = TextOf("dice_infoTextLine6", StringUtility::GetPriceTextByProductIap(product));
}

void DiceUiControler::OnSwitchDiceCount() {
    // The switch comes first, because the clip and the texts are chosen from the offer as it is
    // afterwards.
    Dice().SwitchDice();
    DiceControler->ShowDice(Dice().Offer().DiceData.DiceNum);
    InitTexts();
}

void DiceUiControler::OnRollButtonClick() {
    // Nothing on the screen changes yet. The window leaves the offer when DiceGameStartEvent
    // arrives, and until then the player can still switch or leave.
    Dice().Roll();
}

void DiceUiControler::OnDiceGameStart(const DiceGameStartEvent& game) {
    // Set before the dice move, so that Hide lets the coins fly even if the window closes halfway
    // through the roll.
    _haveRolled = true;
    _sale->SetActive(false);
    _switchDiceCountObj->SetActive(false);
    _luck->SetActive(true);
    _quitButton->SetActive(false); // nor does the back key close it now
    // The event may come while the player is being asked whether to leave. The question has to go,
    // or it would lie over the dice and ManagerClose would still answer it.
    _confirmLeavePage->SetActive(false);
    Start(Play(game.Result, game.DiceCount, game.Credits));
}

// The outcome is settled before this starts: total and credits come with the event, and nothing is
// worked out or paid here. A total of 7 is shown as "x7".
Step DiceUiControler::Play(int total, int diceCount, std::uint64_t credits) {
    AudioManager::PlaySound(AudioType::RollCrazyDice);
    co_await DiceControler->Play(total, diceCount);
    AudioManager::PlaySound(AudioType::CrazyDiceTimesResult);
    _luck->SetActive(false);
    _resultRatio->text = "x" + std::to_string(total);
    _xRatioEffect->SetActive(true);
    co_await Seconds(kEffectTime);
    PaymentPage->SetActive(true);
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    _winCredits->StartTick(0, credits, kRollUp);
}

void DiceUiControler::OnCloseButtonClick() {
    const PlayerDiceData& offer = Dice().Offer();
    // The most that a roll can make of the win, with a six on each die: a win of 1,000 gives 6,000
    // with one die and 12,000 with two. Extra credits are not counted in.
    _maxCreditsCanGetText->text =
        Amount(offer.WinCredits * kMostPips * static_cast<std::uint64_t>(offer.DiceData.DiceNum));
    _confirmLeavePage->SetActive(true);
}

void DiceUiControler::OnSureLeave() {
    // Noted while the offer still stands, since Hide ends it.
    Dice().NoteRefusal();
    Close();
}

void DiceUiControler::OnCancelLeave() {
    _confirmLeavePage->SetActive(false);
}

// Where the player is asked whether to leave, the back key stays.
void DiceUiControler::ManagerClose(const Callback<bool>& end) {
    // With the question open, the back key only puts the question away, and false tells the caller
    // that the window stays. Otherwise the base class decides.
    if (!_confirmLeavePage->IsActive())
        return Base::ManagerClose(end);
    OnCancelLeave();
    end(false);
}
