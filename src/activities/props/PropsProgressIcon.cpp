/*
 * Shows the dice count, the bar of progress and the booster beside a machine's reels. UpdateView
 * sets the bar's end from the event's record, while MoveBar lets the drawn bar run after it by the
 * clock's delta, a step at each call. The first update also starts a hint bubble, which waits
 * until the icon is in sight and then lives outside the list.
 */
#include "activities/props/PropsProgressIcon.h"

#include "activities/icons/ScrollerController.h"
#include "activities/props/PropsActivityController.h"
#include "engine/animation/Animator.h"
#include "engine/core/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/FrameTimer.h"
#include "framework/SimpleCountDown.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    PropsProgressIcon,
    FIELD(_diceImg),
    FIELD(_progressBarImg),
    FIELD(_progressBarText),
    FIELD(_diceText),
    FIELD(_boostCountDown),
    FIELD(_normalStateObj),
    FIELD(_boostStateObj),
    FIELD(_disableAnimator),
    FIELD(_box),
    FIELD(_effect),
    OPERATION(OpenPrimaryView))

namespace {

constexpr float kBarSpeed = 1;    // full bars a second
constexpr double kBubbleTime = 5; // seconds

// The list beside the reels, while the icon can be seen there. It cuts off what reaches out of it.
Node* FindPager(const Node& icon) {
    Node* node = icon.Parent();
    while (node && !node->Get<ScrollerController>())
        node = node->Parent();
    // Just the icon's own point is tested, taken from world space into the list's, and a list in
    // motion counts as out of sight.
    const bool isSeen = node && !node->Get<ScrollerController>()->IsMoving() &&
        node->LocalRect().Contains(node->ToWorld().ApplyInverse(icon.WorldPosition()));
    return isSeen ? node : nullptr;
}

} // namespace

void PropsProgressIcon::OnDestroy() {
    if (_box) // it may stand beside the list
        _box->Destroy();
}

void PropsProgressIcon::UpdateView(PropsActivityController& controller) {
    _controller = &controller;
    const PropsActivity& activity = *controller.Activity();
    const PropsUserData& record = activity.UserData();
    _diceImg->sprite = controller.GetDicePicture();
    _diceText->text = std::to_string(record.DiceNum);
    _boostCountDown->Init(record.PropAValue);
    _barEnd = static_cast<float>(record.DiceProgressPermill) / PropsActivity::kFullBar;
    // A negative value marks a bar not drawn yet: it starts at the record instead of running up to
    // it.
    if (_bar < 0)
        _bar = _barEnd;
    Show(activity.IsDuringBooster() ? PropsProgressIconState::Boost : PropsProgressIconState::Normal);
    if (!std::exchange(_popedBox, true) && !_isLocked)
        Start(ShowBubble());
}

void PropsProgressIcon::Show(PropsProgressIconState state) {
    using enum PropsProgressIconState;
    const bool isBoosted = state == Boost || state == DisabledButBoost;
    _normalStateObj->SetActive(!isBoosted);
    _boostStateObj->SetActive(isBoosted);
    const bool isLocked = state == Disabled || state == DisabledButBoost;
    // The trigger is set on a change alone, so repeated updates don't start the animation anew.
    if (std::exchange(_isLocked, isLocked) != isLocked)
        _disableAnimator->SetTrigger(isLocked ? "lock" : "unlock");
}

// Backwards it only comes from the beginning, once it was full.
void PropsProgressIcon::MoveBar() {
    // From 0.9 to a new end of 0.2 the bar first runs up to 1, drops to 0 and then runs on to 0.2.
    // When the end itself is 1 it stays full.
    const float end = _barEnd < _bar ? 1 : _barEnd;
    _bar = std::min(_bar + kBarSpeed * static_cast<float>(World::Current().clock.Delta()), end);
    if (_bar >= 1 && _barEnd < 1)
        _bar = 0;
    _progressBarImg->fill = _bar;
    // Rounded before the division, which cuts: 257 of the bar's units read 25%.
    _progressBarText->text = std::to_string(std::lround(_bar * PropsActivity::kFullBar) / 10) + "%";
}

Step PropsProgressIcon::ShowBubble() {
    co_await Until([this] { return FindPager(GetNode()) != nullptr; });
    const bool isRight = GetNode().WorldPosition().x > 0;
    Node* tip = _box->Find("Tip");
    if (isRight) { // it stands on the side of the reels
        _box->SetPosition(_box->GetPlace().position * -1);
        tip->SetPosition(tip->GetPlace().position * -1);
        tip->SetRotation({0, 0, 180});
    }
    // Inside the list the bubble would be cut off, so it moves to the list's parent and keeps its
    // place on the screen.
    _box->SetParent(FindPager(GetNode())->Parent(), /*keepWorldPlace=*/true);
    _box->SetActive(true);
    // The timer and the end of this step both call it, and the later one finds the reference
    // empty. It holds the box and not the icon, which may be gone when the time is up.
    const auto remove = [box = _box] {
        if (box)
            box->Destroy();
    };
    FrameTimer::Instance().StartTimer(kBubbleTime, remove);
    co_await Until([this] { return !FindPager(GetNode()); });
    remove();
}

void PropsProgressIcon::PlayCollectEffect() {
    _effect->Play();
    AudioManager::PlaySound(AudioType::Snakeladder_LastCell);
}

void PropsProgressIcon::OpenPrimaryView() {
    _controller->ReportOpenView("Game");
    _controller->TryEnter(/*directlyToBoard=*/true);
}
