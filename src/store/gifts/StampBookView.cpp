/*
 * Shows the stamp book as a strip that slides up to reveal its details, and a tip that hides
 * itself after a while. Refresh takes stars and reward from StoreStampController, while _rise,
 * from 0 to 1, sets the panel, the details and the arrow together. The slide and the tip each have
 * a handle, so one can be restarted without touching the other.
 */
#include "store/gifts/StampBookView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "store/gifts/StoreStampController.h"
#include "store/rules/StoreStampManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/PopWindowManager.h"
#include "utility/StringUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    StampBookView,
    FIELD(_stampStars),
    FIELD(_movingPanel),
    FIELD(_details),
    FIELD(WithStars),
    FIELD(NoStars),
    FIELD(_moveArrow),
    FIELD(_onlyOneStampTips),
    FIELD(_infoTips),
    FIELD(_rewardText),
    FIELD(_countDown),
    OPERATION(Move),
    OPERATION(ShowInfo),
    OPERATION(HideInfo))

namespace {

constexpr float kRise = 126;       // of the panel
constexpr float kSlideTime = 0.5f; // seconds
constexpr double kInfoTime = 8;    // seconds

} // namespace

void StampBookView::OnStart() {
    // A new stamp only puts the strip away; the stars are read again when the stamp window has
    // closed.
    PopWindowManager::Instance()->OnStampPopWindowClosed.Add(this, &StampBookView::Refresh);
    StoreStampManager::Instance().onStoreStampCountChangeEvent.Add(
        this, [this](int, std::uint64_t) { PutAway(); });
}

void StampBookView::OnEnable() {
    StoreStampController::Instance().Watch(*this);
    PutAway();
    Refresh();
}

void StampBookView::PutAway() {
    // Steps are stopped first, or a running slide would lift the panel again after it has been set
    // down.
    StopSteps();
    _isUp = false;
    SetRise(0);
    _infoTips->SetActive(false);
}

void StampBookView::Refresh() {
    const auto [count, reward] = StoreStampController::Instance().GetBook();
    for (int star = 0; star < std::ssize(_stampStars); ++star)
        _stampStars[static_cast<std::size_t>(star)]->SetActive(star < count);
    WithStars->SetActive(count > 0);
    NoStars->SetActive(count == 0);
    // Shown when exactly one stamp is missing.
    _onlyOneStampTips->SetActive(count == StoreStampManager::STAMP_COUNT - 1);
    _rewardText->text = StringUtility::FormatNumberStringWithComma(reward);
    _countDown->Init(StoreStampManager::Instance().GetExpiredDateTimeStamp(), "No Stars");
}

void StampBookView::Move() {
    AudioManager::PlaySound(AudioType::Click);
    _isUp = !_isUp;
    // The old slide is stopped so that two do not pull at the panel. The new one starts from the
    // present _rise, so a click halfway turns the strip around without a jump.
    _slide.Stop();
    _slide = Start(Slide());
}

Step StampBookView::Slide() {
    const float from = _rise, to = _isUp ? 1 : 0;
    co_await Tween(
        kSlideTime, Ease::OutQuad, [this, from, to](float share) { SetRise(std::lerp(from, to, share)); });
}

// At a share of 0.5 the panel is 63 high, the details are half transparent and the arrow is flat.
// The arrow's scale runs from -1 at the bottom to 1 at the top, which turns it over on the way.
void StampBookView::SetRise(float share) {
    _rise = share;
    _movingPanel->SetSize({0, kRise * share});
    _details->SetActive(share > 0);
    _details->alpha = share;
    _moveArrow->SetScale({1, share * 2 - 1, 1});
}

void StampBookView::ShowInfo() {
    AudioManager::PlaySound(AudioType::Click);
    // Without this, the step of an earlier click would hide the tip before its new eight seconds
    // are over.
    _info.Stop();
    _info = Start(ShowInfoForAWhile());
}

Step StampBookView::ShowInfoForAWhile() {
    _infoTips->SetActive(true);
    co_await Seconds(kInfoTime);
    _infoTips->SetActive(false);
}

void StampBookView::HideInfo() {
    _info.Stop();
    _infoTips->SetActive(false);
}
