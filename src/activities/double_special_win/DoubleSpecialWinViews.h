#pragma once
#include "engine/core/Component.h"

#include <vector>

class SimpleCountDown;
enum class DoubleSpecialWinBuff;

// The event's icon in machines, as long as the buff can be bought or used today. It leads to the store.
class DoubleSpecialWinTag : public engine::Component {
    COMPONENT(DoubleSpecialWinTag, engine::Component)
public:
    void RefreshActiveState(DoubleSpecialWinBuff state, std::uint64_t endTime);
    void GoToBigStore();

private:
    engine::Ref<engine::Node> activeGob, inActiveGob; // bought, or not yet
    std::vector<engine::Ref<SimpleCountDown>> countDowns;
};

class DoubleSpecialWinStoreBackGround : public engine::Component {
    COMPONENT(DoubleSpecialWinStoreBackGround, engine::Component)
public:
    void Refresh(bool isForSale, std::uint64_t endTime);

private:
    engine::Ref<SimpleCountDown> countDown;
    engine::Ref<engine::Node> obj; // all that is to be seen
};
