#include "ui/widgets/ShowCoinsText.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "userdata/CreditsManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(ShowCoinsText, FIELD(_creditsText), OPTIONAL(_collectEffectObject), FIELD(_effectDelay))

void ShowCoinsText::OnStart() {
    ShowCredits();
    World::Current().status.Add(this, "credits", [] { return CreditsManager::Instance().Credits(); });
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &ShowCoinsText::OnCoinTextTick);
    events.AddListener(this, &ShowCoinsText::OnCreditsChange);
}

void ShowCoinsText::OnCoinTextTick(const CoinTextTickEvent& event) {
    const std::uint64_t target = event.TargetCredits > 0 ? static_cast<std::uint64_t>(event.TargetCredits)
                                                         : CreditsManager::Instance().Credits();
    if (target <= _lastCoins)
        return;
    _lastCoins = target;
    _count.Stop();
    _count = Start(Count(
        _textNum, target, event.CurrentTextAnimationTime, [this](std::uint64_t credits) { Write(credits); }));
    if (!_collectEffectObject)
        return;
    _effect.Stop();
    _collectEffectObject->SetActive(false);
    _effect = FrameTimer::Start(*this, _effectDelay, [this] { _collectEffectObject->SetActive(true); });
}

void ShowCoinsText::OnCreditsChange(const CreditsChangeEvent& event) {
    if (event.ChangeValue <= 0)
        ShowCredits();
}

void ShowCoinsText::ShowCredits() {
    _count.Stop();
    _lastCoins = CreditsManager::Instance().Credits();
    Write(_lastCoins);
}

void ShowCoinsText::Write(std::uint64_t credits) {
    _textNum = credits;
    _creditsText->text = StringUtility::ConvertDigitalULongToString(credits);
}
