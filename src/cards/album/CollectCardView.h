#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

struct CollectCardData;
struct RevealedCard;

// A card of the older album as the player has it: with its picture, or with that of a card that is still to
// come. Its template is 300 x 400; scale its node for other sizes.
class CollectCardView : public engine::Component {
    COMPONENT(CollectCardView, engine::Component)
public:
    using ClickAction = Callback<const CollectCardData&>;

    void UpdateView(const CollectCardData* card, ClickAction clickAction); // null for an empty place
    void SetCard(const CollectCardData& card, bool isCollected);
    void SetPicture(const std::string& sprite);
    static std::string PictureOf(const CollectCardData& card);
    void OnCardClick();

private:
    engine::Ref<engine::Image> picture, frame, girdle, stars;
    engine::Ref<engine::Text> nameText;

    const CollectCardData* _card = nullptr;
    ClickAction _clickAction;
};

// One that has just been revealed. Its clips tell whether it is new, or what it has paid.
class CollectCardPopCell : public CollectCardView {
    COMPONENT(CollectCardPopCell, CollectCardView)
public:
    void UpdateView(const RevealedCard& revealed);
    void PlayCollectAnima(); // ends with OnCollectEnd
    void OnCollectEnd() { _hasEnded = true; }
    bool HasEnded() const { return _hasEnded; }

private:
    engine::Ref<engine::Text> creditsText;
    engine::Ref<engine::Node> credits, newTag;

    bool _hasCollected = false, _hasEnded = false;
};

// For windows that no flow fills with cards, so that testers can look at them.
std::vector<RevealedCard> SampleCards();
