#pragma once
#include "cards/rules/CardSeasonActivity.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

// A prize on the wheel.
class FranticSpinCellView : public engine::Component {
    COMPONENT(FranticSpinCellView, engine::Component)
public:
    void SetCellView(const FranticSpinData& row); // with the first of its rewards
    void SetBlur(float share);

private:
    engine::Ref<engine::Image> image, blurImage;
    engine::Ref<engine::Text> descText, valueText;
};

// A carousel of prizes. Its clips turn it whole rounds, so the first cell is always in front at their end;
// what was drawn gets there while nobody can tell the prizes apart.
class FranticSpinWheel : public engine::Component {
    COMPONENT(FranticSpinWheel, engine::Component)
public:
    void InitWheel(const std::vector<FranticSpinData>& rows);
    void StartRotating(const FranticSpinResult& result);

    engine::Event<const FranticSpinResult&> onRotationEnd;
    engine::Event<> onIdleStart;

    // Moments of its clips.
    void AdjustCellPositions();
    void OnShowGetReward(); // the first cell comes to the front
    void OnShowGetRewardEnd();
    void OnSpinEnd() { onRotationEnd.Raise(_result); }
    void OnIdleStart() { onIdleStart.Raise(); }

    void OnLateFrame() override { PlaceCells(); }

private:
    void RefreshCellViews();
    void PlaceCells();
    engine::Step BringBack();

    engine::Ref<engine::Animator> _animator;
    std::vector<engine::Ref<FranticSpinCellView>> _cellViews;
    engine::Ref<engine::Node> _cellRoot, _getRewardRoot;
    engine::Vec2 _radius; // of the circle, as it is seen from a little above
    float _turn = 0;      // 1 is once round
    float _blur = 0;

    std::vector<FranticSpinData> _datas;
    FranticSpinResult _result;
    engine::Vec3 _getRewardOriginalPos;
    bool _isRewardShown = false;
};
