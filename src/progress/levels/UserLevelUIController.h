#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

class ImageBar;
struct UserLevelUpEvent;
struct VipLevelupEvent;

// The player's level, and how far it is to the next one. The bar follows new experience. A new level
// that has no window of its own is announced below it, with the credits that it brings.
class UserLevelUIController : public engine::Component {
    COMPONENT(UserLevelUIController, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void UserLevelUpMessageProcess(const UserLevelUpEvent& event);
    void OnVipLevelup(const VipLevelupEvent& event);
    engine::Step ShowLevelUp();
    void ShowBarParticle(float share);

    engine::Ref<ImageBar> Ibar;
    engine::Ref<engine::Node> BarParticle;
    engine::Ref<engine::Text> LevelText, ExpText;
    engine::Ref<engine::Node> LevelUpEffect;
    engine::Ref<engine::Text> NewLevelText, CoinsNum;
    float ShowTime = 0.25f, StayTime = 2.2f; // seconds in which the effect appears, and for which it stays
    float XPBarAddSpeed = 1;                 // levels a second

    float _upupNum = 0; // experience that the bar shows
};
