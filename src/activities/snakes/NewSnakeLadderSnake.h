#pragma once
#include "engine/core/Geometry.h"
#include "engine/view/Mesh.h"

// A snake's body along a curve, down which the piece slides. It lies above its node's pivot, the tail, and is
// as long as the node is high. The sprite shows the head on the left, looking upwards, and on the right a
// piece of the body that repeats.
class NewSnakeLadderControlPoint : public engine::Mesh {
    COMPONENT(NewSnakeLadderControlPoint, engine::Mesh)
public:
    void OnCreate() override;
    std::vector<engine::Vec2> Curve() const; // in the space of the node, through all points

    std::vector<engine::Vec3> ControlPoints; // from the head to the tail

private:
    void
    AddQuad(engine::Vec2 from, engine::Vec2 to, engine::Vec2 sideFrom, engine::Vec2 sideTo, engine::Rect uv);
};

// A snake between two cells. It has a body of each kind and shows the one that needs least stretching.
class NewSnakeLadderSnake : public engine::Component {
    COMPONENT(NewSnakeLadderSnake, engine::Component)
public:
    NewSnakeLadderControlPoint& SetSnake(engine::Vec2 tail, engine::Vec2 head);

private:
    NewSnakeLadderControlPoint& ChooseSnakeType(float length) const;

    std::vector<engine::Ref<NewSnakeLadderControlPoint>> _snakeBodies; // from the shortest on
};
