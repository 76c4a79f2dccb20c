#pragma once
#include "store/offers/OfferWindow.h"
#include "store/rules/OneTimeOfferManager.h"

namespace engine {
class Text;
} // namespace engine

class SimpleCountDown;

// The one-time offer. It goes when its time is over.
class OneTimeOfferView : public OfferWindow {
    COMPONENT(OneTimeOfferView, OfferWindow)
public:
    static void TryShowSpecialOffer(OneTimeOfferManager::ShowPosition position);

    void Show() override;

private:
    std::string ProductId() const override { return OneTimeOfferManager::Instance().GetId(); }

    engine::Ref<engine::Text> VipText, OldCredits, AdTipText;
    engine::Ref<SimpleCountDown> _countDown;
};
