#pragma once
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class TextInput;
}

// Lets testers have as many cards, stars and turns as they like.
class CardSysConsoleView : public CardSysPopWindow {
    COMPONENT(CardSysConsoleView, CardSysPopWindow)
public:
    void Show() override;
    void Save(); // the counters, and adds the wild cards
    void AddCards();
    void RefreshClawCD();
    void ResetUserData();

private:
    engine::Ref<engine::TextInput> starCount, franticSpin, cycle;
    engine::Ref<engine::TextInput> normalCards, goldenCards, superCards; // wild ones
    engine::Ref<engine::TextInput> addCardsMin, addCardsMax;             // ids
};
