#pragma once
#include "engine/widgets/ScrollView.h"

#include <vector>

class BillBoardBase;

// The carousel at the left of the lobby's machines. It turns by itself, and by swipes and dots; from three
// panels on it turns on and on in one direction. Without any it hides.
//
// A panel's place follows from its page: page 3 of three panels is the first one again, and so is page -3.
class BillBoard : public engine::ScrollView {
    COMPONENT(BillBoard, engine::ScrollView)
public:
    void OnCreate() override; // panels that the template has in the content are there from the start

    void Add(BillBoardBase& panel);    // as the last one, unless it is here already
    void Delete(BillBoardBase& panel); // and destroys it
    float Width() const;               // that it takes from the machines; 0 while it is hidden

    void OnFrame() override;
    void OnDisable() override;
    bool TakesDrag(engine::Vec2 movement) const override;
    bool OnWheel(engine::Vec2 notches) override;

protected:
    void Hold() override;
    void LetGo() override;
    void OnScrolled() override { PlacePanels(); }

private:
    int Count() const { return static_cast<int>(_billBoardBaseList.size()); }
    float PageWidth() const { return Content().Parent()->Size().x; }
    void ShowUI();
    void PlacePanels();
    void TurnTo(int page);
    void SetDotImage();

    engine::Ref<engine::Node> _dot; // the first one; all others are its copies

    std::vector<engine::Ref<BillBoardBase>> _billBoardBaseList; // in the order of the dots
    std::vector<engine::Ref<engine::Node>> _buttonList;         // as many dots, or more that are hidden
    int _page = 0;                                              // where it rests, or will
    bool _isHeld = false;
    double _lastTime = 0;   // when its rest began
    int _defaultSecond = 0; // that it rests
};
