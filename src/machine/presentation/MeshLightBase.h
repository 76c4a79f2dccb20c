#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

namespace engine {
class Mesh;
} // namespace engine

// Little lamps in a ring, drawn as one mesh: along the edges of the node, clockwise from its lower left
// corner, or in rows from its lower to its upper edge. What they are told to do ends what they did before.
// Once it is over, they stay as they are.
class MeshLightBase : public engine::Component {
    COMPONENT(MeshLightBase, engine::Component)
public:
    void OnCreate() override;

    void ActHideAllLightBehaviour();
    void ActSetAllLightSingleColorBehaviour(engine::Color color);
    // A run of colours chases over the background, from the lamp at startIndex on and one further each
    // period.
    void ActMarqueeBahaviourCount(
        int startIndex,
        std::vector<engine::Color> colors,
        float circles,
        engine::Color background,
        float period);
    void ActMarqueeBahaviourTime(
        int startIndex,
        std::vector<engine::Color> colors,
        float duration, // in real seconds
        engine::Color background,
        float period);
    void ActDoubleMarqueeBahaviourCount(
        int startIndex,
        int rangeIndex, // from there to the start of the second run
        std::vector<engine::Color> colors,
        float circles,
        engine::Color background,
        float period);
    void ActNeonLightsFlickerBehaviour(std::vector<engine::Color> colors, float period, int rounds);
    void ActLightFadeBehaviour(engine::Color color, float duration, int times); // to nothing and back

    int LampCount() const;
    engine::Color GetColor(int lamp) const;

    // Clockwise from the lower left corner, so far apart at least, and none so close to a corner. On each
    // side there is an even number, so that lit and dark ones can alternate all the way round.
    static std::vector<engine::Vec2>
    GetPlacesAlongEdges(const engine::Rect& area, float distance, float corner = 0);

protected:
    void AddRows(engine::Vec2 center, engine::Vec2 size, int columns);
    void SetColor(int lamp, engine::Color color); // beyond the last lamp the ring goes on

private:
    virtual void AddLamps();
    void AddLamp(engine::Vec2 place);
    void SetAllColors(engine::Color color);
    int CountSteps(float circles) const;
    engine::Step MoveRuns(
        std::vector<int> starts,
        std::vector<engine::Color> colors,
        int steps,
        double duration,
        engine::Color background,
        float period);
    engine::Step Flicker(std::vector<engine::Color> colors, float period, int rounds);
    engine::Step Fade(engine::Color color, float duration, int times);

    engine::Ref<engine::Mesh> _mesh;
    int _rows = 0; // none for lamps along the edges
    int _columns = 1;
    float _distance = 44, _corner = 0; // along the edges, see above
    float _lampSize = 24;
};
