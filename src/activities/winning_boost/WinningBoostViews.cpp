/*
 * Shows the boost of wins on the map, in pop-up windows and in the store, and passes clicks on.
 * The callers hand in the buff or its credits; the windows fill their texts first and open last.
 * No method here writes the player's records itself: buying, counting and paying belong to
 * WinningBoostActivity, which the store item asks whether a package is worth offering. The table's
 * parameter list serves two views: entry 0 picks the store picture, entry 1 the picture of the
 * buff's window, and the entries from 2 on are store texts.
 */
#include "activities/winning_boost/WinningBoostViews.h"

#include "activities/rules/ActivityManager.h"
#include "activities/winning_boost/WinningBoostActivityController.h"
#include "activities/winning_boost/rules/WinningBoostActivity.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/LobbyEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "store/StoreController.h"
#include "store/rules/DiscountManager.h"
#include "ui/audio/AudioManager.h"
#include "userdata/BuffStates.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/Decimal.h"
#include "utility/NumberText.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    WinningBoostEntrance, FIELD(rewardCreditTexts), FIELD(countDowns), FIELD(states), OPERATION(OnClick))
COMPONENT_TYPE(
    WinningBoostActivityView,
    FIELD(countDown),
    OPTIONAL(ratioImg),
    OPTIONAL(ratioSprites),
    OPTIONAL(currentRewardsText),
    OPTIONAL(collectedRewardsText),
    OPTIONAL(ratioText),
    OPERATION(OnGoToClick),
    OPERATION(OnMoreInfoClick),
    OPERATION(GoToStore))
COMPONENT_TYPE(WinningBoostCollectWindow, FIELD(creditText), OPERATION(OnCollectClick))
COMPONENT_TYPE(WinningBoostStoreBackground, FIELD(coundown), OPERATION(OnInfoButtonClick))
COMPONENT_TYPE(WinningBoostStoreBuff, FIELD(backgroundImg), FIELD(sprites), FIELD(texts))

namespace {

// 999, "1.50 K", "2.00 M"
std::string FormatRewards(std::uint64_t credits) {
    // Largest unit first, because the search below stops at the first one that fits.
    constexpr struct {
        std::uint64_t size;
        const char* name;
    } kUnits[] = {{1'000'000'000, " B"}, {1'000'000, " M"}, {1'000, " K"}};
    const auto unit = std::ranges::find_if(kUnits, [credits](const auto& u) { return credits >= u.size; });
    if (unit == std::end(kUnits))
        return std::to_string(credits);
    // Counts in hundredths of the unit, so that one rounding settles both decimals: 1,005 gives
    // 100.5, rounded to 101, shown as "1.01 K". Just below the next unit the number isn't carried
    // over: 999,999 becomes "1,000.00 K".
    const Decimal hundredths = Decimal(credits) * 100 / unit->size;
    const auto rounded = hundredths.Round(0, Decimal::Ties::AwayFromZero).Truncate();
    // Adding 100 and cutting off the first digit keeps a leading zero: for 205 the rest is 105,
    // which leaves "05".
    const std::string rest = std::to_string(100 + rounded % 100);
    return StringUtility::FormatNumberStringWithComma(rounded / 100) + '.' + rest.substr(1) + unit->name;
}

// 0.125 is "12.5%".
std::string FormatRatio(float ratio) {
    return (Decimal::FromSingle(ratio) * 100).Round(2, Decimal::Ties::AwayFromZero).ToString() + '%';
}

// Takes the parameter at the given place as an index into the sprites. A text that can't be read
// counts as 0, the first sprite. An index past the end leaves the image as it is.
void ShowNumbered(
    engine::Image& image,
    const std::vector<std::string>& sprites,
    const std::vector<std::string>& parms,
    std::size_t place) {
    const auto number = NumberText::Read<std::size_t>(place < parms.size() ? parms[place] : "").value_or(0);
    if (number < sprites.size())
        image.sprite = sprites[number];
}

} // namespace

void WinningBoostEntrance::UpdateView(
    const WinningBoostBuff& buff, WinningBoostEntranceState state, std::uint64_t end) {
    GetNode().SetActive(state != WinningBoostEntranceState::Hide);
    // The state's number is the index of the node to show. Hide is -1 and matches none, so the
    // nodes all go dark too.
    for (std::size_t i = 0; i < states.size(); ++i)
        states[i]->SetActive(static_cast<int>(i) == static_cast<int>(state));
    for (const auto& countDown : countDowns)
        countDown->Init(end, "0");
    for (const auto& text : rewardCreditTexts)
        text->text = FormatRewards(buff.rewardCredits);
}

void WinningBoostEntrance::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    WinningBoostActivityController::Instance().OnEntranceClick();
}

void WinningBoostActivityView::Init(std::uint64_t end) {
    countDown->Init(end, "ENDING IN SECONDS!");
    Open();
}

// Needs the template that has currentRewardsText and ratioImg; the other two texts may be missing.
// A match shows its ratio as a multiple of the bet, such as "50X", a boost as a share, such as
// "12.5%". Init comes last because it opens the window.
void WinningBoostActivityView::ShowBuff(const WinningBoostBuff& buff, const WinningBoostData& product) {
    currentRewardsText->text = StringUtility::FormatNumberStringWithComma(buff.rewardCredits);
    if (collectedRewardsText)
        collectedRewardsText->text = StringUtility::FormatNumberStringWithComma(
            UserBasicData::Instance().WinningBoostBuffCollectedReward);
    if (ratioText)
        ratioText->text = UserBasicData::Instance().WinningBoostCalculateInTheEnd
            ? Decimal::FromSingle(buff.returnRatio).ToString() + 'X'
            : FormatRatio(buff.returnRatio);
    ShowNumbered(*ratioImg, ratioSprites, product.StoreBuffParms, 1);
    Init(buff.endTimeStamp);
}

// Without an open event, or with one that holds for all machines, the name is empty and the
// player's current machine takes its place. If that is empty too, the window just closes.
void WinningBoostActivityView::OnGoToClick() {
    const auto* activity = ActivityManager::Opened<WinningBoostActivity>();
    std::string machine = activity ? activity->MachineName() : "";
    if (machine.empty())
        machine = UserMachineData::Instance().CurrentMachine;
    if (!machine.empty())
        TovrelEventManager::instance().Raise(ScrollAndClickEvent{machine});
    Close();
}

void WinningBoostActivityView::OnMoreInfoClick() {
    WinningBoostActivityController::TryPopInfoWindow();
}

void WinningBoostActivityView::GoToStore() {
    WindowManager::Instance().ClearAllWindows();
    StoreController::Instance().TryShowBigStore();
}

void WinningBoostCollectWindow::TryShow(std::uint64_t credits) {
    creditText->text = StringUtility::FormatNumberStringWithComma(credits);
    Open();
}

// Books no credits; it raises the coin effect and closes.
void WinningBoostCollectWindow::OnCollectClick() {
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    Close();
}

void WinningBoostStoreBackground::OnInfoButtonClick() {
    WinningBoostActivityController::TryPopInfoWindow();
}

void WinningBoostStoreBuff::Init(const std::vector<std::string>& shown) {
    StoreExtraBuff::Init(shown);
    ShowNumbered(*backgroundImg, sprites, _parms, 0);
    // The first two parameters are pictures, so text 0 takes parameter 2. With four parameters and
    // three texts, the last text keeps what it had.
    for (std::size_t i = 0; i < texts.size() && i + 2 < _parms.size(); ++i)
        texts[i]->text = _parms[i + 2];
}

// Asks the same two things that decide the purchase: OnBuySuccess gives no buff for a discounted
// one, and in a match a ratio that isn't larger than the present one would change nothing.
bool WinningBoostStoreBuff::IsOnOffer() const {
    return !DiscountManager::Instance().HasBookToUseDiscount() && WinningBoostActivity::CanAddBuff(ratio);
}
