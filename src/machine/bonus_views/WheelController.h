#pragma once
#include "ui/widgets/RotaryTableController.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
} // namespace engine

class WheelConfig;
struct WheelData;

// A wheel of a bonus game, or one ring of several about the same centre. It shows the prizes of its table,
// and the one that was drawn comes to rest under the mark at the top.
class WheelController : public RotaryTableController {
    COMPONENT(WheelController, RotaryTableController)
public:
    void Init(const WheelConfig& wheelConfig, int wheelIndex); // which of a row's ratios and angles it has
    engine::Step StartRotate(const WheelData* row);
    bool IsRotating() const { return _rotating; }

    float CellAngle() const; // degrees; all cells are alike
    float GetRatio(const WheelData& row) const;
    engine::Node& Mark() const { return *_mark; }

private:
    void AddCell(float angle, float ratio, std::size_t rank);

    engine::Ref<engine::Node> _cells, _mark;
    engine::Ref<engine::Animator> _animator; // of the lights; its triggers are Spin and Post
    std::string _cellTemplate;               // as it lies under the mark, with its pivot in the centre
    std::vector<std::string> _cellImgs;      // for the prizes of the table, from the lowest one
    int _wheelIndex = 0;
    bool _rotating = false;
};
