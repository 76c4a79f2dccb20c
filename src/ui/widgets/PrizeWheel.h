#pragma once
#include "ui/widgets/RotaryTableController.h"

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine {
class Mesh;
} // namespace engine

// A wheel of credits, drawn from its cells. Its pointer begins in the middle of cell 0.
class PrizeWheel : public RotaryTableController {
    COMPONENT(PrizeWheel, RotaryTableController)
public:
    struct Cell {
        float Angle = 0; // degrees
        std::int64_t Credits = 0;
    };
    void SetCells(std::span<const Cell> cells);
    engine::Step TurnTo(int cell); // which shines in the end

private:
    engine::Step Shine(int cell);

    engine::Ref<engine::Mesh> _cells, _shine;
    std::string _valueTemplate; // the credits on a cell
    std::vector<Cell> _drawn;
};
