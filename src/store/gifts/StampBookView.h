#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

class SimpleCountDown;

// The player's stamp book, in each window in which he earns stamps: a strip with his seals, which he pulls up
// to see what the book will pay.
class StampBookView : public engine::Component {
    COMPONENT(StampBookView, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override;

    void Move(); // up, or down again
    void ShowInfo();
    void HideInfo();

private:
    void PutAway(); // what has been bought needs the place
    void Refresh();
    void SetRise(float share); // of the way up
    engine::Step Slide();
    engine::Step ShowInfoForAWhile();

    std::vector<engine::Ref<engine::Node>> _stampStars;
    engine::Ref<engine::Node> _movingPanel, _details, WithStars, NoStars;
    engine::Ref<engine::Node> _moveArrow; // points down
    engine::Ref<engine::Node> _onlyOneStampTips, _infoTips;
    engine::Ref<engine::Text> _rewardText;
    engine::Ref<SimpleCountDown> _countDown;

    engine::StepHandle _slide, _info;
    float _rise = 0;
    bool _isUp = false;
};
