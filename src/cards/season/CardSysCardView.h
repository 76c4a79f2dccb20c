#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

struct ZvsCardData;

// The face of a card of the season: its picture, or a question mark while the player lacks it, in the frame
// of its rarity, with name and stars. CardSys/Card.json is 300 x 400; scale its node for other sizes.
class CardSysCardView : public engine::Component {
    COMPONENT(CardSysCardView, engine::Component)
public:
    void SetCard(const ZvsCardData& card, bool isCollected, bool isNew = false);

private:
    engine::Ref<engine::Image> picture, frame, ribbon, stars;
    engine::Ref<engine::Text> nameText;
    engine::Ref<engine::Node> goldenEffect; // around a golden card that the player has
    engine::Ref<engine::Node> newMark;
};
