/*
 * Shows one card from its back to its face and sends off what it brings. SetView comes first, as
 * TurnOver picks its trigger and Play its flights from what it stored. The flights run side by
 * side, and each raises onArrived when it lands.
 */
#include "cards/season/CardSysOpenCardCellView.h"

#include "cards/rules/CardSysConfig.h"
#include "cards/season/CardSysCardView.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    CardSysOpenCardCellView, FIELD(_card), FIELD(_back), FIELD(flyStar), FIELD(flyFrantic), FIELD(_animator))

namespace {

constexpr float kDarken = 0.8f, kFlight = 1; // seconds
constexpr float kDark = 0.5f;                // the brightness of a card that has become stars

} // namespace

void CardSysOpenCardCellView::SetView(const ZvsCardData& card, bool isNew, int star, int frantic) {
    _card->SetCard(card, /*isCollected=*/true, isNew);
    _isGolden = CardSysConfig::GetCardRarity(card) == ZvsCardRarity::Golden;
    _back->sprite = _isGolden ? "Images/CardSys/back_golden" : "Images/CardSys/back_normal";
    _star = star;
    _frantic = frantic;
}

Step CardSysOpenCardCellView::TurnOver() {
    // Moving to the last place among its siblings puts it in front: of five, index 4.
    const int last = static_cast<int>(GetNode().Parent()->Children().size()) - 1;
    GetNode().SetSiblingIndex(last); // its light falls on those beside it
    _animator->SetTrigger(_isGolden ? "TurnGolden" : "Turn");
    // Waits for the clip's own event, so the clip sets how long this takes.
    co_await _animator->NextEvent("OnAnimationEnd");
}

void CardSysOpenCardCellView::Play(Node& starTarget, Node& franticTarget) {
    // One image flies however many stars there are. With neither stars nor turns nothing starts,
    // and onArrived isn't raised.
    if (_star > 0) {
        Start(Tween(kDarken, Ease::Linear, [card = &_card->GetNode()](float share) {
            // Brightness falls from 1 to 0.5 and is 0.75 halfway.
            card->brightness = std::lerp(1.0f, kDark, share);
        }));
        Start(Fly(flyStar, &starTarget));
    }
    if (_frantic > 0)
        Start(Fly(flyFrantic, &franticTarget));
}

// Takes its Refs by value, since it goes on after Play has returned.
Step CardSysOpenCardCellView::Fly(Ref<Image> image, Ref<Node> target) {
    Node& flyer = image->GetNode();
    flyer.SetActive(true);
    AudioManager::PlayEffectSound(AudioType::ParticleFly);
    const Vec2 from = flyer.WorldPosition(), to = target->WorldPosition();
    // The middle point lies straight above or below the start, at half the height: from (0, 0) to
    // (400, 600) it is (0, 300), so the flight sets off upright and then bends.
    const Path path = Path::Bezier({from, {from.x, (from.y + to.y) / 2}, to});
    co_await MoveAlong(&flyer, path, kFlight, Ease::InOutQuad);
    flyer.SetActive(false);
    target->SetNudge({.scale = 1.4f});
    onArrived.Raise();
    co_await Tween(0.2f, Ease::OutQuad, [target](float share) {
        // The target may go away while it shrinks back from 1.4, so each step asks for it again.
        if (target)
            target->SetNudge({.scale = std::lerp(1.4f, 1.0f, share)});
    });
}
