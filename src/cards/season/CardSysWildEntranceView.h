#pragma once
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class Button;
class Text;
} // namespace engine

class SimpleCountDown;

// Which kind of wild card is to become a card? All lists are by ZvsCardRarity.
class CardSysWildEntranceView : public CardSysPopWindow {
    COMPONENT(CardSysWildEntranceView, CardSysPopWindow)
public:
    void Show() override;
    void OpenWildCardTableView(int kind);

private:
    void UpdateView();

    std::vector<engine::Ref<engine::Text>> wildCountTexts;
    std::vector<engine::Ref<SimpleCountDown>> countDowns;
    std::vector<engine::Ref<engine::Node>> grayButtons; // in place of the others, for kinds that he lacks
    std::vector<engine::Ref<engine::Button>> buttons;
};
