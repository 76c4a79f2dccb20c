#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Step.h"
#include "engine/widgets/ScrollView.h"

namespace engine {

class ListView;

// What a list shows.
class ListSource {
public:
    virtual ~ListSource() = default;
    virtual int CellCount() = 0;
    virtual float CellSize(int index) = 0; // along the list; above 0
    // Takes a node from the list with TakeCell and fills it.
    virtual Node* ShowCell(ListView& list, int index) = 0;
};

// A column of cells, or a row if it is horizontal. Only the visible ones exist; they are used again and
// again, so that a list of any length costs as much as a short one. The list places and sizes its content
// itself.
class ListView : public ScrollView {
    COMPONENT(ListView, ScrollView)
public:
    ListView() { horizontal = false; }

    float spacing = 0;
    bool loops = false; // after the last cell comes the first
    bool pages = false; // comes to rest with a cell at the beginning of the window

    // The source is an Object too, so that the list knows when it is gone.
    template <class Source>
    void SetSource(Source* source) {
        _source = source;
        _sourceObject = source;
        Reload();
    }
    void Reload(); // asks for everything anew, at once

    // A node that shows nothing now, or a new copy.
    Node* TakeCell(const std::string& templatePath);
    Node* TakeCell(const Node& model);
    Node* FindCell(int index) const; // null if it is not visible

    // Brings a cell into view: its beginning to that of the window, its middle to the middle (align 0.5) or
    // its end to the end (align 1). The player may take hold of the list on its way.
    void ShowIndex(int index, float seconds = 0, float align = 0, Curve curve = Ease::Linear);
    bool IsMoving() const { return _move.IsRunning(); }

    void Stop() override;
    bool Catches() const override { return IsMoving() || Base::Catches(); }
    bool OnWheel(Vec2 notches) override;
    void Check(std::vector<std::string>& /*problems*/) override {} // it can make its own content

private:
    // The places of a list that loops go on for ever both ways; each cell of the source has one a round.
    struct Cell {
        Ref<Node> node;
        Ref<const Node> model;
        int place;
    };

    ListSource* Source() const { return _sourceObject ? _source : nullptr; }
    int Count() const { return static_cast<int>(_starts.size()) - 1; }
    float Window() const;
    float Distance() const { return DistanceOf(Position()); } // from the beginning of the list
    float DistanceOf(Vec2 position) const { return vertical ? position.y : -position.x; }
    Vec2 PositionOf(float distance) const;
    float StartOf(int place) const;
    int PlaceAt(float distance) const;
    int NearestPlace(float distance) const;
    Vec2 WayBack(Vec2 position) const override;
    void OnScrolled() override;
    void Hold() override;
    void LetGo() override;
    void SetUpContent(float length);
    void Put(Node& cell, int place) const;

    ListSource* _source = nullptr;
    Ref<Object> _sourceObject;
    std::vector<float> _starts{0}; // of each cell, and where the next round would start
    std::vector<Cell> _cells;
    int _firstPlace = 0, _endPlace = 0; // of the visible cells
    StepHandle _move;
    float _holdStart = 0; // the distance when the finger came
};

} // namespace engine
