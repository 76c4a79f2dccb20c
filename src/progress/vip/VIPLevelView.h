#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class ImageBar;
struct UserDataLoadEvent;

// The player's VIP level, with the way to the next one.
class VIPLevelView : public engine::Component {
    COMPONENT(VIPLevelView, engine::Component)
public:
    void OnEnable() override;
    void OnStart() override;

protected:
    virtual void Refresh();

private:
    void OnUserDataLoad(const UserDataLoadEvent&) { Refresh(); }

    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Text> LevelText;
    engine::Ref<ImageBar> Bar;
};
