#include "activities/props/PropsRewardTips.h"

#include "activities/props/PropsActivityController.h"
#include "cards/rules/SummaryHold.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PropsRewardTips,
    FIELD(_titles),
    FIELD(_pictures),
    FIELD(_changes),
    FIELD(_titleText),
    FIELD(_noteText),
    FIELD(_amountText),
    FIELD(_creditsText),
    FIELD(_cardText),
    FIELD(_buttonText),
    FIELD(_timerText),
    FIELD(_picture),
    FIELD(_levelPrizeBg),
    FIELD(_finalPrizeBg),
    FIELD(_animator),
    CLIP_EVENT(DestroySelf))

namespace {

constexpr int kOpenSeconds = 15;

// Its parent is the line in which it stands.
void SetLine(Text& text, const std::string& value) {
    text.text = value;
    text.GetNode().Parent()->SetActive(!value.empty());
}

} // namespace

void PropsRewardTips::Show() {
    Base::Show();
    _hold = std::make_shared<SummaryHold>();
    SetReward(About<PropsReward>());
    Start(CountToClose());
}

void PropsRewardTips::Hide() {
    _hold.reset();
    Base::Hide();
}

void PropsRewardTips::Close() {
    _animator->SetTrigger("close");
}

void PropsRewardTips::DestroySelf() {
    std::shared_ptr<SummaryHold> hold = _hold;
    Base::Close();
    if (_context) // or the event has ended in between
        _controller->AfterRewardTips(About<PropsReward>(), std::move(hold));
}

Step PropsRewardTips::CountToClose() {
    for (int left = kOpenSeconds; left > 0; --left) {
        _timerText->text = std::to_string(left);
        co_await Seconds(1);
    }
    _timerText->text.clear();
    Close();
}

void PropsRewardTips::SetReward(const PropsReward& reward) {
    using enum PropsRewardType;
    const PropsRewardType type = reward.type;
    const bool isProp = type == Booster || type == BoardProp;
    const bool isLevel = type == LevelPrize, isFinal = type == FinalPrize;
    const auto index = static_cast<std::size_t>(type);
    _titleText->text = _titles[index];
    _picture->sprite = isProp
        ? _controller->GetPropPicture(type == Booster ? PropType::Booster : PropType::BoardProp)
        : _pictures[index];
    _picture->SetNativeSize();
    SetLine(
        *_noteText,
        isProp        ? _changes[static_cast<std::size_t>(reward.change)]
            : isFinal ? "ROUND " + std::to_string(reward.cycle + 1)
                      : "");
    SetLine(
        *_amountText,
        type == Dice                       ? "+" + std::to_string(reward.dice)
            : isProp && reward.seconds > 0 ? TimeUtility::FormatCountDownDHMS(reward.seconds)
                                           : "");
    const bool hasCredits = !isProp && type != Dice;
    SetLine(*_creditsText, hasCredits ? StringUtility::FormatNumberStringWithComma(reward.credits) : "");
    const int cards = type == CreditsAndCards ? 1 : reward.cards;
    SetLine(*_cardText, cards > 0 ? "x" + std::to_string(cards) : "");
    _buttonText->text = isProp ? "OK" : "COLLECT";
    _levelPrizeBg->SetActive(isLevel || isFinal);
    _finalPrizeBg->SetActive(isFinal);
    if (isLevel || isFinal)
        AudioManager::PlaySound(AudioType::Snakeladder_FinalyReward);
    else if (type == Credits || type == Dice)
        AudioManager::PlaySound(AudioType::Snakeladder_SpecialReward);
}
