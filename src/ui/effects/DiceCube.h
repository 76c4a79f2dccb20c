#pragma once
#include "engine/core/Geometry.h"
#include "engine/view/Mesh.h"

// A die with round edges on a table, which the player looks down on. Its edges are as long as the node is
// wide. Its sprite shows one to six pips, in two rows of three.
//
// Angles are degrees about axes to the right, up and away from the player: first z, then x, then y.
class DiceCube : public engine::Mesh {
    COMPONENT(DiceCube, engine::Mesh)
public:
    engine::Vec3 rotation; // brings a face to the top
    engine::Vec3 tumble;   // then turns the whole, as a throw does
    float lean = 0;        // in the end, towards the player: 33 shows him nothing but the top

    void Show(int pips); // on top
    int Top() const;     // the pips there, as it lies now

    void Draw(engine::Painter& painter) override;
    bool IsFlat() const override { return false; } // it lies on its outline
    void Check(std::vector<std::string>& problems) override;

private:
    engine::Vec3 Turned(engine::Vec3 point) const;
    void Build();
    void AddOutline(const std::vector<engine::Vec2>& rim);
    void AddPoint(engine::Vec2 place, engine::Color color, engine::Vec2 uv);

    // Of a die that nothing has turned: above, below, on the right, on the left, behind and in front.
    std::vector<int> _faces{6, 1, 3, 4, 5, 2};
    engine::Vec3 _builtRotation, _builtTumble;
    float _builtLean = 0, _builtWidth = 0;
};
