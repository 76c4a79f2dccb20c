#pragma once
#include "engine/core/Component.h"

#include <span>

namespace engine {
class ScrollView;
} // namespace engine

class DealItemGrid;
enum class DealItemGridType;

// The store's board of deals, two cells high. Each tile takes the first room that is free, from the left and
// then from the top.
class DealItemController : public engine::Component {
    COMPONENT(DealItemController, engine::Component)
public:
    struct StartPos {
        int x, y; // column and row of the upper left cell, from 1
        friend bool operator==(const StartPos&, const StartPos&) = default;
    };
    struct Layout {
        std::vector<StartPos> tiles;
        int columns = 0;
    };
    static Layout Place(std::span<const DealItemGridType> tiles);

    void OnStart() override;
    void OnEnable() override;

private:
    void ReloadScrollView();

    engine::Ref<engine::ScrollView> _scroll;
    std::vector<engine::Ref<DealItemGrid>> _activeGrids;
};
