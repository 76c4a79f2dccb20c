#pragma once
#include "engine/widgets/ListView.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class ZvsGroupProgressBar;
struct ZvsCardGroupData;

// A group on the wheel. The list moves it sideways, and it keeps itself on the arc.
class CardsWheelCellView : public engine::Component {
    COMPONENT(CardsWheelCellView, engine::Component)
public:
    void SetCell(const ZvsCardGroupData& group, const engine::Node& center, const engine::Node& midCell);
    void RefreshCellView();
    void OnClick();
    void OnLateFrame() override;

private:
    engine::Ref<ZvsGroupProgressBar> _progressBar;
    engine::Ref<engine::Image> imge;
    engine::Ref<engine::Text> nameText;
    engine::Ref<engine::Node> root;         // what moves onto the arc
    engine::Ref<engine::Node> completeMark; // once the player has all cards
    engine::Ref<const engine::Node> _center, _midCellPos;
    int _groupId = 0;
};

// The groups of the season on an arc that the player turns.
class CardsWheelView : public engine::Component, public engine::ListSource {
    COMPONENT(CardsWheelView, engine::Component)
public:
    void UpdateWheel();
    void Refresh();     // what the player has of them
    void RollToFirst(); // from some groups further on
    void SkipToGroupIndex(int index);

    int CellCount() override;
    float CellSize(int index) override;
    engine::Node* ShowCell(engine::ListView& list, int index) override;

private:
    engine::Ref<CardsWheelCellView> _cellTemplate;
    engine::Ref<engine::ListView> _scroller;
    engine::Ref<engine::Node> _circleCenter, _midCell; // the middle of the circle, and its top
};
