#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Image;
} // namespace engine

class PuzzleMachine;
struct NumberChangeEvent;

// What a machine collects. Markers lie on some of the symbols that land; those on the line fly into the slots
// beside the reels, and full slots start the bonus game. Each bet has a collection of its own.
class CollectSlider : public engine::Component {
    COMPONENT(CollectSlider, engine::Component)
public:
    void Init(PuzzleMachine& machine);
    engine::Step PerformCollect(); // once the reels stand
    void UpdateCollectNum();       // to what the player's records say

private:
    void Show(int count);
    engine::Step Fill(engine::Ref<engine::Node> marker, int slot);
    void OnNumberChange(const NumberChangeEvent& event);

    std::vector<engine::Ref<engine::Image>> _slots;

    PuzzleMachine* _machine = nullptr;
    engine::Node* _collectEffect = nullptr;  // where one arrives; machines may lack these
    engine::Node* _completeEffect = nullptr; // as long as all slots are full
    engine::Node* _hintEffect = nullptr;     // on the next slot, once one is full
    int _count = 0;
};
