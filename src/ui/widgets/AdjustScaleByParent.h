#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"

ENUM(AdjustDirection, Width, Height)

// Keeps a view as large as a share of another one, by its scale.
class AdjustScaleByParent : public engine::Component {
    COMPONENT(AdjustScaleByParent, engine::Component)
public:
    virtual void Adjust(); // at once; otherwise before each frame is drawn
    void OnLateFrame() override { Adjust(); }

protected:
    virtual float GetScale() const; // 0 without a parent or a size

    engine::Ref<engine::Node> ParentTransform, SelfTransform;
    AdjustDirection Direction = AdjustDirection::Width; // along which the sizes count
    float Percent = 1;                                  // of the parent's size
};

class AdjustScaleByParentWithLimit : public AdjustScaleByParent {
    COMPONENT(AdjustScaleByParentWithLimit, AdjustScaleByParent)
protected:
    float GetScale() const override;

private:
    float Min = 0, Max = 1;
};

// Compares the sizes along which a picture of 16:9 fills the parent. By default that is the node's own.
class AdjustScaleByParentFillParent : public AdjustScaleByParent {
    COMPONENT(AdjustScaleByParentFillParent, AdjustScaleByParent)
public:
    void OnCreate() override;
    void Adjust() override;
};
