#pragma once
#include "ui/windows/SimpleTipView.h"

#include <string>

namespace engine {
class Button;
class Text;
class TextInput;
} // namespace engine

class MomentsPicture;
struct MomentsExchangeEvent;
struct MomentsItemChangeEvent;

// Exchanges moments coins for a reward, which goes to the address that the player types.
class MomentsExchangeView : public SimpleTipView {
    COMPONENT(MomentsExchangeView, SimpleTipView)
public:
    static void Open(const std::string& campaignId);

    void OnCreate() override;
    void OnEnable() override;
    void OnExchangeClick();
    void OnEmailChange(const std::string&) { CheckButton(); }
    void OnEmailEnd(const std::string& email);

private:
    void OnItemChange(const MomentsItemChangeEvent& event);
    void OnExchanged(const MomentsExchangeEvent& event);
    void Refresh();
    void CheckButton();

    engine::Ref<MomentsPicture> Picture;
    engine::Ref<engine::Text> Name, PriceText;
    engine::Ref<engine::TextInput> EmailInput;
    engine::Ref<engine::Button> ConfirmButton;
    std::string _campaignId;
    bool _isWaiting = false; // for the end of an exchange
};
