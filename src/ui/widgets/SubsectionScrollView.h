#pragma once
#include "engine/core/Enum.h"
#include "engine/widgets/ScrollView.h"
#include "framework/Callback.h"

#include <vector>

class SubsectionScrollCell;

// WaitForEnd: the list has arrived, but the finger that was on it meanwhile still has to lift.
ENUM(SubsectionScrollViewState, Free, ForceScrolling, WaitForEnd)

// A long row of cells that may fall into sections. A drag stops at the border of its section; the next one,
// pulled far enough, carries the list over to the neighbour. The cells hear when they come into view and
// leave it, so that all others can rest.
//
// Positions are whole units from the beginning of the content. The content may have a scale: withScale says
// that a position is one in its units, and multiplies it for the window. The content hangs from the left of
// the window by its own left end, and a layout on it arranges the cells.
//
//   for (...) list->AddCell(*cell);
//   list->InitWithStartPosition(0, true);
class SubsectionScrollView : public engine::ScrollView {
    COMPONENT(SubsectionScrollView, engine::ScrollView)
public:
    SubsectionScrollView() { vertical = false; }

    int StopOffset = 0;            // between a border and the edge of the window where it comes to rest
    int TrigForceScrollOffset = 0; // so far inside the window a border makes the list go on by itself
    int ForceScrollSpeed = 3000;   // units a second

    Callback<> OnViewScroll;
    Callback<SubsectionScrollViewState> OnStateChange; // while the old state still holds

    void AddCell(SubsectionScrollCell& cell);
    void AddStopPosition(int position) { _stopPositions.push_back(position); } // a border
    void InitWithStartPosition(int position, bool withScale); // once all cells are there, and to start anew

    // Left ends of the window: the nearest one at which no border is in the way, and the one with a position
    // in the middle.
    int AdjustPostion(int position, bool withScale) const;
    int GetPositionByCenter(int position, bool withScale) const;
    bool ForceToScroll(int targetPosition, bool withScale); // false if it is already on its way elsewhere

    int GetContentPostion() const;
    engine::Vec2 GetContentPositionInViewPort() const; // the visible range
    int GetViewPortScrollSize(bool withScale) const;
    int GetContentScrollSize() const;
    float GetScale() const;
    int GetStopOffset() const { return StopOffset; }
    int GetTotialSize() const { return _totalSize; } // of all cells
    SubsectionScrollCell* GetCellByIndex(int index) const;

    void OnEnable() override { UpdateCells(true); }
    void OnFrame() override;
    void OnDisable() override;
    void OnBeginDrag(engine::Vec2 point) override;
    void OnDrag(engine::Vec2 point) override;
    void OnEndDrag(engine::Vec2 point) override;
    bool OnWheel(engine::Vec2 notches) override;
    void Check(std::vector<std::string>& problems) override;

protected:
    void Hold() override;
    engine::Vec2 WayBack(engine::Vec2 position) const override;
    void OnScrolled() override;

private:
    struct Cell {
        engine::Ref<SubsectionScrollCell> view;
        bool isVisible;
    };
    enum class StartWithStopPositionState { None, Left, Right };
    struct StopPosition {
        // The half of the window that it is in.
        StartWithStopPositionState half = StartWithStopPositionState::None;
        int position = 0;
    };

    void UpdateCells(bool tellsAll = false); // else those that have come or gone
    StopPosition FindVisibleStop() const;
    void TryForceScroll();
    void ChangeState(SubsectionScrollViewState state);

    std::vector<Cell> _allCells;
    int _totalSize = 0;
    std::vector<int> _stopPositions;
    StopPosition _startStop; // as it was when the drag began

    SubsectionScrollViewState _state = SubsectionScrollViewState::Free;
    int _targetStopPosition = 0; // of the content, where a forced scroll ends
    bool _isDragging = false;
};
