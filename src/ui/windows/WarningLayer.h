#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Button;
class Text;
} // namespace engine

class WidgetJumpController;

// A message with an OK button, above all that is open and without a turn among windows:
//
//   WarningLayer* warning = WarningLayer::ShowWarningLayer("Purchase in progress.");
//   ...
//   warning->ShowText("Thank you!");
class WarningLayer : public engine::Component {
    COMPONENT(WarningLayer, engine::Component)
public:
    static WarningLayer* ShowWarningLayer(const std::string& text);

    void OnStart() override;
    void ShowText(const std::string& text);
    void OKButtonDown();

private:
    engine::Ref<engine::Text> _mainText;
    engine::Ref<engine::Button> _okButton;
    engine::Ref<WidgetJumpController> _jumpController;
    bool _isClosing = false;
};
