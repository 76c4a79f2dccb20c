#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class PropsActivityController;
class SimpleCountDown;

// The three props that the player has, in the windows of an event. It leads to the prop store.
class PropsPropTag : public engine::Component {
    COMPONENT(PropsPropTag, engine::Component)
public:
    void UpdateView(PropsActivityController& controller);
    void OpenPropsStore();

private:
    PropsActivityController* _controller = nullptr; // there from the first view on
    engine::Ref<SimpleCountDown> _boosterCountDown, _boardPropCountDown;
    engine::Ref<engine::Text> _boosterMinutesText, _boardPropMinutesText; // that one purchase brings
    engine::Ref<engine::Text> _superDiceCountText;
    std::vector<engine::Ref<engine::Image>> _pictures; // by PropType
};
