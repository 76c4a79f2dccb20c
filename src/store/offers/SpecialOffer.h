#pragma once
#include "store/offers/OfferWindow.h"

namespace engine {
class Image;
class Text;
} // namespace engine

enum class OpenPos;

// The window of a VIP package: credits together with VIP points. The first one is for players who are to
// become VIPs, later ones tell the points.
class SpecialOffer : public OfferWindow {
    COMPONENT(SpecialOffer, OfferWindow)
public:
    static void TryShow(OpenPos position);

    void Show() override;
    void Buy() override;

private:
    std::string ProductId() const override;

    engine::Ref<engine::Node> Panel1, Panel2; // what the two kinds have of their own
    engine::Ref<engine::Text> NowPriceText, CreditsText, AdTipText, DisCount;
    engine::Ref<engine::Image> LevelImage; // to which the package leads
    engine::Ref<engine::Text> LevelText;
    engine::Ref<engine::Text> VIPPoint;

    OpenPos _openPosition{}; // for the reports
};
