/*
 * Draws one day of the daily bonus from what DailyBonusManager says about it. UpdateView sets the
 * whole board and rebuilds the extras; the other methods change parts of it afterwards, so they
 * have to come later. For a returning player the window first puts in the lower amount and then
 * lets it count up to the one UpdateView had written.
 */
#include "lobby/bonuses/DailyBonusCell.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "lobby/rules/DailyBonusManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    DailyBonusCell,
    FIELD(_animator),
    FIELD(_board),
    FIELD(_pile),
    FIELD(_contents),
    FIELD(_extras),
    FIELD(_gotTag),
    FIELD(_dayText),
    FIELD(_bonusText),
    FIELD(_extraTemplate))

namespace {

// Used both when a received day is drawn and when a day is collected, so the board looks the same
// either way.
constexpr const char* kReceivedBoard = "Images/UI/card_emerald";
constexpr float kReceivedBrightness = 0.7f;
constexpr int kPiles = 6; // pictures, from small to large

// How rewards beside credits are shown.
constexpr struct {
    RewardType type;
    const char *icon, *before, *after;
} kExtras[] = {
    {RewardType::WheelBonus, "Images/Icons/wheel", "x", ""},
    {RewardType::ExpBoostBuff, "Images/Icons/experience", "", "h"},
    {RewardType::VipExp, "Images/Icons/vip", "+", ""},
};

std::string Short(std::int64_t credits) {
    return StringUtility::FormatNumberToKMB(static_cast<std::uint64_t>(credits));
}

} // namespace

void DailyBonusCell::UpdateView(int day, bool isToday) {
    const DailyBonusManager& bonus = DailyBonusManager::Instance();
    const DailyBonusData& row = bonus.GetDailyBonusDataByDay(day);
    const bool isBack = bonus.IsBackFlowBonus(), isReceived = bonus.IsRewardRecieved(row.Day);
    const int height = isBack ? row.BackBoardHeight : row.BoardHeight;
    GetNode().SetSize({GetNode().Size().x, static_cast<float>(height)});
    GetNode().brightness = isReceived ? kReceivedBrightness : 1;
    // The first match wins: a received day keeps its board even if it is today, and today's stands
    // out even among the boards for returning players.
    _board->sprite = isReceived ? kReceivedBoard
        : isToday               ? "Images/UI/card_amber"
        : isBack                ? "Images/UI/card_rose"
                                : "Images/UI/card_sapphire";
    // Days count from 0 and pictures from 1: day 0 shows pile_1, day 5 pile_6, and later days stay
    // at pile_6.
    _pile->sprite = "Images/UI/pile_" + std::to_string(std::min(day + 1, kPiles));
    // Has to follow the new sprite, whose size it takes.
    _pile->SetNativeSize();
    _pile->GetNode().SetActive(!isReceived);
    _dayText->text = "DAY " + std::to_string(row.Day + 1);
    _bonusText->text = Short(bonus.GetBaseBonus(day));
    _gotTag->SetActive(isReceived);
    ShowExtras(day);
}

void DailyBonusCell::ShowExtras(int day) {
    // UpdateView can run again when user data loads; without this the old extras would stay beside
    // the new ones.
    UIUtility::DestroyAllChildren(*_extras);
    for (const RewardNode& reward : DailyBonusManager::Instance().GetRewardsByDay(day)) {
        // Rewards whose type has no row here, such as credits, add no view. A WheelBonus of 3
        // reads "x3", an ExpBoostBuff of 2 reads "2h".
        for (const auto& extra : kExtras) {
            if (extra.type != reward.RewardType)
                continue;
            Node* view = UIUtility::CreateObj(_extraTemplate, _extras);
            view->Find("Icon")->Get<Image>()->sprite = extra.icon;
            view->Find("Text")->Get<Text>()->text =
                extra.before + std::to_string(reward.RewardValue) + extra.after;
        }
    }
}

// Overwrites only the amount, so a later UpdateView brings the full bonus back.
void DailyBonusCell::ShowLowerBonus(int day) {
    _bonusText->text = Short(DailyBonusManager::Instance().GetLowerBonus(day));
}

// Returns the counting step without waiting for it, which lets the window start all boards
// together and await just one. The callback has its own copy of the text's reference, as it runs
// after this method has returned.
Step DailyBonusCell::PlayBonusTextNumTick(int day, float seconds) {
    const DailyBonusManager& bonus = DailyBonusManager::Instance();
    return Count(
        static_cast<std::uint64_t>(bonus.GetLowerBonus(day)),
        static_cast<std::uint64_t>(bonus.GetBaseBonus(day)),
        seconds,
        [text = _bonusText](std::uint64_t credits) {
            text->text = StringUtility::FormatNumberToKMB(credits);
        });
}

void DailyBonusCell::PlayShowAnima() {
    _animator->SetTrigger("Show");
}

// Changes the board at once but ends only when the animator reports OnAnimationEnd, so the window
// can wait for it before it shows the gain.
Step DailyBonusCell::PlayGotAnima() {
    _board->sprite = kReceivedBoard;
    _animator->SetTrigger("Got");
    co_await _animator->NextEvent("OnAnimationEnd");
}
