#pragma once
#include "engine/core/Component.h"

class CollectEffectController;
class CorePlayModuleNormal;
class PuzzleMachine;
struct NumberChangeEvent;
struct UserDataLoadEvent;

// The meter for what a machine collects. Markers lie on some of the symbols that land; those on the line fly
// to the meter, and when it is full they start the bonus game or can be cashed in. Each bet has a collection
// of its own, on some machines all have one together.
class SliderControllerBase : public engine::Component {
    COMPONENT(SliderControllerBase, engine::Component)
public:
    virtual void Init(PuzzleMachine& machine);
    engine::Step PerformCollect(); // once the reels stand
    void UpdateCollectNum();       // to what the player's records say

protected:
    // The number that is there, on machines that have a place for each; else the share that is full.
    virtual void SetValue(float value) = 0;
    virtual void UpdateSingleValue() {}                                         // one more has just arrived
    virtual engine::Node& GetLocationObjFromCurrentValue(int offset) const = 0; // where the next ones fly to
    static CorePlayModuleNormal& Core();                                        // keeps the count
    int CollectNum() const;                                                     // so many fill it
    CollectEffectController* Effects() const { return _effects; }               // null on meters without it

private:
    engine::Step Collect(engine::Ref<engine::Node> marker, engine::Ref<engine::Node> target);
    void Show(int count);
    void OnNumberChange(const NumberChangeEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent&) { UpdateCollectNum(); } // what another player has collected

    PuzzleMachine* _machine = nullptr;
    CollectEffectController* _effects = nullptr;
    int _count = 0;
};
