#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Mesh;
} // namespace engine

class PuzzleReel;
struct MultiLineMatchInfo;

// Draws the lines on which a machine has paid, through the rows that its tables give.
class PuzzleMultiLineBack : public engine::Component {
    COMPONENT(PuzzleMultiLineBack, engine::Component)
public:
    void Init(const std::vector<engine::Ref<PuzzleReel>>& reels);
    void ShowPayline(const MultiLineMatchInfo& line); // beside those that are shown already
    void HideAllPayline();

private:
    void AddBand(const std::vector<engine::Vec2>& path, float width, engine::Color color);

    engine::Ref<engine::Mesh> _mesh;
    std::vector<engine::Color> _colors; // of the lines in turn
    engine::Color _outline;
    float _width = 12;
    float _overhang = 130; // beyond the middle of the first and the last reel

    std::vector<engine::Ref<PuzzleReel>> _reels;
};
