#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>

namespace engine {
class Button;
class Text;
} // namespace engine

class RollText;
struct MomentsItemChangeEvent;

// The picture of a reward once it is downloaded, and a gift until then.
class MomentsPicture : public engine::Component {
    COMPONENT(MomentsPicture, engine::Component)
public:
    void Show(const std::string& url);

private:
    engine::Ref<engine::Node> _gift;
};

// A reward in the list, with a button that asks for it.
class MomentsItemCell : public engine::Component {
    COMPONENT(MomentsItemCell, engine::Component)
public:
    void OnCreate() override;
    void Show(const std::string& campaignId, Callback<const std::string&> onExchange);
    void OnExchangeClick() { _onExchange(_campaignId); }

private:
    void OnItemChange(const MomentsItemChangeEvent& event);
    void Refresh();
    void CheckButton();

    engine::Ref<MomentsPicture> Picture;
    engine::Ref<RollText> Name;
    engine::Ref<engine::Text> RemainingCountText, PriceText;
    engine::Ref<engine::Button> ExchangeButton;
    std::string _campaignId;
    Callback<const std::string&> _onExchange; // with the campaign
};
