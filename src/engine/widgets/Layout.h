#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine {

// Puts the active children of its node in their places, in their order. It does so before the frame is drawn,
// if anything has changed that decides the places; in between, animations may move the children. Along an
// axis on which the anchors of a child span the node, the child keeps its place: one that spans both is a
// background.
class Layout : public Component {
    COMPONENT(Layout, Component)
public:
    float left = 0, right = 0, top = 0, bottom = 0; // margins
    Vec2 align{0, 1}; // of all children together; 0 is left and bottom, 1 is right and top

    void Update();       // at once, and in any case
    Vec2 Needed() const; // the size of a node that just holds everything

    void OnLateFrame() override;

protected:
    struct Cell {
        Ref<Node> node;
        Vec2 size;
        Vec2 corner; // upper left; from the upper left of all cells, with y growing downwards
        friend bool operator==(const Cell&, const Cell&) = default;
    };
    // Sets the corners, and sizes where it wants others, and returns the size of the whole.
    virtual Vec2 Arrange(std::vector<Cell>& cells, Vec2 room) const = 0;

private:
    std::vector<Cell> FindCells() const;
    Vec2 Room() const; // inside the margins
    void Place(const Cell& cell) const;

    // As last placed, for a node of this size; the corners count from the node's.
    std::vector<Cell> _placed;
    Vec2 _placedSize;
};

// Gives its node the size of what it holds: of its text, or of the children that a layout arranges.
class SizeFitter : public Component {
    COMPONENT(SizeFitter, Component)
public:
    bool fitsWidth = true, fitsHeight = true;

    void Update(); // at once
    void OnLateFrame() override { Update(); }
    void Check(std::vector<std::string>& problems) override;
};

// Brings the size of a node and the places of its children up to date, if they have a say in it.
void LayOut(const Node& node);

} // namespace engine
