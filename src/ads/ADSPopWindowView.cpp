/*
 * A window with three faces: it offers a video, shows what the video has paid, or offers another.
 * Init takes the offer and the face, Open brings the window up, and Show fills it through
 * UpdateView. The buttons pass the decision on to the same offer, which holds the credits, the win
 * and the occasion; nothing is worked out twice. Hide starts the coin effects if the window was
 * there to collect.
 */
#include "ads/ADSPopWindowView.h"

#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    ADSPopWindowView,
    FIELD(BgCollect),
    FIELD(BgWatch),
    FIELD(BigWinTop),
    FIELD(NormalTop),
    FIELD(DoubleTip),
    FIELD(DoubleTipText),
    FIELD(DesText),
    FIELD(MoreCreditsTip),
    FIELD(AmountNumberTick),
    FIELD(CreditTextTickTime),
    FIELD(_autoClose),
    OPERATION(OnClickWatchButton),
    OPERATION(OnClickCollectButton),
    OPERATION(OnClickCloseButton))

namespace {

constexpr float kTickDelay = 1; // seconds
constexpr float kCountCredits = 1;

std::string Amount(std::uint64_t credits) {
    return StringUtility::ConvertDigitalULongToString(credits);
}

// Whoever has asked for the first video is there. Another one is offered to him when the first has paid.
bool HasPlayerAsked(ADSOpenSourceType source, ADSPopWindowType type) {
    return type == ADSPopWindowType::WatchAd &&
        (source == ADSOpenSourceType::ADSButton || source == ADSOpenSourceType::Mail);
}

const char* Description(ADSPopWindowType type) {
    switch (type) {
    case ADSPopWindowType::WatchAd:
        return "adDes_Watch";
    case ADSPopWindowType::CollectReward:
        return "adDes_Collect";
    case ADSPopWindowType::WatchAnother:
        return "adDes_WatchMore";
    }
    return "";
}

} // namespace

void ADSPopWindowView::Init(std::shared_ptr<ADSControllerBase> adsController, ADSPopWindowType type) {
    _adsController = std::move(adsController);
    _windowType = type;
    // Going back from a paid video must collect, as the button does; from an offer it declines.
    // The type is looked up when the action runs.
    SetBackAction([this] {
        if (_windowType == ADSPopWindowType::CollectReward)
            OnClickCollectButton();
        else
            OnClickCloseButton();
    });
    Open();
}

// With an offer in hand this is the plain opening. Without one it makes its own and calls Init,
// which stores it and comes back here, this time into the first branch.
void ADSPopWindowView::Open() {
    if (_adsController)
        return PopUpControler::Open();
    auto offer = ADSControllerFactory::CreateADSController(ADSOpenSourceType::ADSButton);
    offer->CalculateAdCredits();
    Init(std::move(offer), ADSPopWindowType::WatchAd);
}

void ADSPopWindowView::Show() {
    PopUpControler::Show();
    UpdateView();
}

void ADSPopWindowView::UpdateView() {
    const LocalizationConfig& texts = LocalizationConfig::Instance();
    const std::uint64_t credits = _adsController->ADSRewardCredits(), win = _adsController->WinAmount();
    const bool isCollect = _windowType == ADSPopWindowType::CollectReward;
    const bool isGrowing = _adsController->Moment == AdMoment::RewardGrowing;
    const bool isBigWin =
        _adsController->Moment == AdMoment::RewardBigWin && _windowType == ADSPopWindowType::WatchAd;
    // Whole times the win: 5,500 credits for a win of 1,000 give 5. A win of 0 would divide by
    // zero and gives 0 instead.
    const std::uint64_t ratio = isBigWin && win > 0 ? credits / win : 0;

    BgCollect->SetActive(isCollect);
    BgWatch->SetActive(!isCollect);
    _autoClose->SetActive(!HasPlayerAsked(_adsController->OpenSourceType, _windowType));
    BigWinTop->SetActive(isBigWin);
    NormalTop->SetActive(!isBigWin);
    // A single repetition isn't worth a tip, so it shows from 2 on.
    DoubleTip->SetActive(ratio > 1);
    DoubleTipText->text = "X" + std::to_string(ratio);
    // One more than the ratio, because the win itself counts too: 5 times again on top of it makes
    // 6.
    DesText->text = isBigWin ? texts.GetValue("adDes_WatchBigWin", std::to_string(ratio + 1))
                             : texts.GetValue(Description(_windowType), Amount(credits));

    // After a paid video the count is already that of the next one.
    const int watched = UserDeviceLocalData::Instance().GetRewardAdsWatchTime();
    // Promises more only while the amount still grows with the number of videos; once it has
    // reached its top the tip stays away.
    MoreCreditsTip->GetNode().SetActive(isGrowing && credits < RewardADSManager::GrowingCredits(watched + 1));
    MoreCreditsTip->text = texts.GetValue(isCollect ? "moreCreditsTipWhenCollect" : "moreCreditsTip");

    // A growing amount climbs from what one video fewer would pay, to show the gain. Other offers
    // start at their own amount, so nothing ticks and the text is set at once.
    const std::uint64_t before = isGrowing ? RewardADSManager::GrowingCredits(watched - 1) : credits;
    if (before < credits)
        AmountNumberTick->StartTick(before, credits, CreditTextTickTime, kTickDelay);
    else
        AmountNumberTick->text->text = Amount(isBigWin ? win : credits);
}

// The credits count up, however the window closes.
void ADSPopWindowView::Hide() {
    Leave(/*isForGood=*/true);
    // The other faces have paid nothing, so no coins may fly.
    if (_windowType != ADSPopWindowType::CollectReward)
        return;
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kCountCredits, -1});
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void ADSPopWindowView::OnClickWatchButton() {
    Close();
    // Hands on the very offer that was shown, with its credits already settled.
    RewardADSManager::Instance().WatchRewardAd(_adsController);
}

void ADSPopWindowView::OnClickCollectButton() {
    _adsController->CollectAd(); // may offer another one, which then follows
    Close();
}

// Serves both kinds of offer, and their back action too.
void ADSPopWindowView::OnClickCloseButton() {
    _adsController->CloseAd();
    Close();
}
