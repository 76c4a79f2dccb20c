#pragma once
#include <vector>

struct ZvsCardData;

// Cards that have come together.
struct AddCardResult {
    std::vector<const ZvsCardData*> commingCards, newCards; // in the order in which they came
    int starCount = 0, spinTimes = 0;                       // that they have brought
};
