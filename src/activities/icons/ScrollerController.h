#pragma once
#include "engine/widgets/ListView.h"

namespace engine {
class Button;
}

// Shows three icons at a time, one below the other. Its button goes on to the next ones, and from the last
// back to the first.
class ScrollerController : public engine::ListView, public engine::ListSource {
    COMPONENT(ScrollerController, engine::ListView)
public:
    void UpdateIconsData(std::vector<engine::Ref<engine::Node>> icons); // begins with the first
    void JumpButton_OnClick();

    int CellCount() override { return static_cast<int>(_activitiesIcon.size()); }
    float CellSize(int index) override;
    engine::Node* ShowCell(engine::ListView& list, int index) override;

    // Only the button moves it: fingers are for the icons.
    bool TakesDrag(engine::Vec2) const override { return false; }
    bool OnWheel(engine::Vec2) override { return false; }

private:
    engine::Step Jump();

    engine::Ref<engine::Node> _cellTemplate;
    engine::Ref<engine::Button> _pageButton;
    float _vScrollerTweenTime = 0.5f; // seconds
    std::vector<engine::Ref<engine::Node>> _activitiesIcon;
    int _jumpIndex = 0; // the first icon of the page
};
