#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class Animator;
class Image;
} // namespace engine

class CardSysCardView;
struct ZvsCardData;

// A card that has come. It lies face down until it is turned over; what it brings then flies to where the
// player's stars and turns of the wheel are counted.
class CardSysOpenCardCellView : public engine::Component {
    COMPONENT(CardSysOpenCardCellView, engine::Component)
public:
    void SetView(const ZvsCardData& card, bool isNew, int star, int frantic);
    engine::Step TurnOver();                                          // until its face is seen
    void Play(engine::Node& starTarget, engine::Node& franticTarget); // its flights

    engine::Event<> onArrived; // after each of them

private:
    engine::Step Fly(engine::Ref<engine::Image> image, engine::Ref<engine::Node> target);

    engine::Ref<CardSysCardView> _card;
    engine::Ref<engine::Image> _back, flyStar, flyFrantic;
    engine::Ref<engine::Animator> _animator;
    bool _isGolden = false;
    int _star = 0, _frantic = 0;
};
