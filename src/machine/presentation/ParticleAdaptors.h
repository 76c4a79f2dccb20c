#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

namespace engine {
class ParticleSystem;
} // namespace engine

// For particles below a node that are made for the height of the screen. On screens narrower than the design
// these keep them as large, compared with the width, as they are there. They decide when they are first
// shown.

// By the scale of the nodes.
class UIParticleScale : public engine::Component {
    COMPONENT(UIParticleScale, engine::Component)
public:
    void OnCreate() override;
    void OnStart() override;

protected:
    virtual float GetScale() const;

private:
    struct ScaleData {
        engine::Ref<engine::Node> transform;
        engine::Vec3 beginScale;
    };
    std::vector<ScaleData> _scaleDatas;
};

// The same for effects at the reels, which are larger on tablets.
class GamePariculeCustom : public UIParticleScale {
    COMPONENT(GamePariculeCustom, UIParticleScale)
protected:
    float GetScale() const override;
};

// By the size at which particles start, so that their ways stay as long.
class GameAdjustParicule : public engine::Component {
    COMPONENT(GameAdjustParicule, engine::Component)
public:
    void OnCreate() override;

private:
    bool StartSize3d = false; // else they stay as they are
};

// Draws the particles below its node in a layer of their own.
class ModifyParticleSortLayerBehaviour : public engine::Component {
    COMPONENT(ModifyParticleSortLayerBehaviour, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    int _layerOrder = -1;
    std::vector<engine::Ref<engine::ParticleSystem>> _particleSystemRenders;
};
