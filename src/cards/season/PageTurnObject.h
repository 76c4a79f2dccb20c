#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Button;
}

// A panel of several pages with buttons to the next and the last one.
class PageTurnObject : public engine::Component {
    COMPONENT(PageTurnObject, engine::Component)
public:
    void OnCreate() override;
    void Open(int offset); // so many pages further on
    void PageTurn(int offset) { ToPage(_currentPage + offset); }
    void ToPage(int page);

private:
    std::vector<engine::Ref<engine::Node>> pages;
    engine::Ref<engine::Button> prevBtn, nextBtn;
    engine::Ref<engine::Button> hideBtn; // optional
    int _currentPage = 0;
};
