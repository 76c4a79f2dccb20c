#pragma once
#include "machine/bonus_views/PuzzleTapBoxChar.h"

namespace engine {
class Image;
}

// How ducks swim in a row, to the right, over a pond whose middle is 0. Those that leave it on one side come
// back on the other as the last of the row.
class DuckRow {
public:
    DuckRow() = default;
    DuckRow(float pondWidth, std::size_t ducks);

    float Start(std::size_t duck) const { return _first - static_cast<float>(duck) * _gap; }
    bool Swim(float& place, float way) const; // true if the duck has come back

private:
    float _first = 0, _gap = 0, _lap = 0;
};

// A duck that dives when it is touched, and sends up a prize, or a frog. It may be touched once a lap.
class PuzzleLuckyDucky : public PuzzleTapBoxChar {
    COMPONENT(PuzzleLuckyDucky, PuzzleTapBoxChar)
public:
    void OnCreate() override;
    void Reset() override;
    void Open(float ratio) override;

    void ShowFindsWithin(float edge) { _edge = edge; } // on both sides of the middle
    void DiveDeep() { _divesDeep = true; }             // when it is touched
    void ComeBack();                                   // at the other end of the pond
    bool HasFoundFrog() const { return _isFound && _isFrog; }

    // Called by the clips in which it dives.
    void OnFound() { _isFound = true; }

private:
    engine::Step Dive(float ratio);
    engine::Step Return();

    engine::Ref<engine::Image> _body, _head;
    std::string _bodyImg, _headImg; // of this duck
    engine::Ref<engine::Node> _find;
    float _edge = 0;
    bool _divesDeep = false, _isFound = false, _isFrog = false;
};
