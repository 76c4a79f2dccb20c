/*
 * Shows the course of free spins in steps that a caller can await: the announcement, the counter
 * before a spin and the sum at the end. Both counts are kept between the calls, and SetTotalCount
 * announces the difference from the total stored last. Init therefore has to reset them before a
 * new run, or its first announcement would be reckoned from the old total.
 */
#include "machine/presentation/FreeSpinController.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

#include <string>
#include <utility>

using namespace engine;

COMPONENT_TYPE(
    FreeSpinController,
    FIELD(_freeSpinCountText),
    FIELD(_sign),
    FIELD(_effect),
    FIELD(_labelEffect),
    FIELD(_wonText),
    OPTIONAL(_countDownText),
    FIELD(_endEffect),
    FIELD(_winAmountText),
    FIELD(_postDelay),
    FIELD(_postInterval))

void FreeSpinController::Init() {
    _currentCount = _totalCount = 0;
    // SetTotalCount brings it back once the announcement is over.
    _sign->SetActive(false);
}

Step FreeSpinController::SetTotalCount(int total) {
    const int before = std::exchange(_totalCount, total);
    // From 0 to 10 it says "10", from 10 to 15 "+5", and for an open end nothing.
    _wonText->text = total == 0 ? "" : (before == 0 ? "" : "+") + std::to_string(total - before);
    Node* label = &_labelEffect->GetNode();
    label->SetActive(true);
    // A label hidden from elsewhere ends the wait too, so that it doesn't depend on the animation
    // alone.
    co_await Until([this, label] { return _labelEffect->Progress() == 1 || !label->IsActive(); });
    label->SetActive(false);
    WriteCount();
    _sign->SetActive(true);
    _effect->SetActive(false); // it begins anew each time
    _effect->SetActive(true);
}

void FreeSpinController::WriteCount() {
    // The count runs from 0 but is shown from 1: current 0 of 10 reads as 1 of 10.
    const std::string number = std::to_string(_currentCount + 1);
    _freeSpinCountText->text = _totalCount == 0 ? number : number + "  of  " + std::to_string(_totalCount);
}

Step FreeSpinController::SetCurrentAndTotalCount(int current, int total) {
    _currentCount = current;
    _totalCount = total;
    WriteCount();
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    // Elsewhere the step ends here without a wait.
    if (!_countDownText || basic.FreeSpinEffectType != FreeSpinEffectType::Pause)
        co_return;
    // Of 10 with current 7 it shows 3, for the spins 7, 8 and 9.
    _countDownText->text = std::to_string(total - current); // with this one
    _countDownText->GetNode().SetActive(true);
    AudioManager::PlaySound(basic.FreeSpinCountDownSound);
    co_await Seconds(basic.FreeSpinEffectDelay);
    _countDownText->GetNode().SetActive(false);
}

Step FreeSpinController::PlayEndFreespinEffect(std::uint64_t winAmount) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    AudioManager::PlaySound(
        basic.FreeSpinEnd == AudioType::None ? AudioType::M30_FreespinSwitch : basic.FreeSpinEnd);
    _winAmountText->text = "0";
    Node* end = &_endEffect->GetNode();
    end->SetActive(true);
    co_await Seconds(_postDelay);
    co_await Count(0, winAmount, _postInterval, [this](std::uint64_t value) {
        _winAmountText->text = StringUtility::ConvertDigitalULongToString(value);
    });
    // The animation may outlast the count, and the caller gets control back only after both.
    co_await Until([this, end] { return _endEffect->Progress() == 1 || !end->IsActive(); });
    end->SetActive(false);
}
