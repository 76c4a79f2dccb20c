#pragma once
#include "engine/audio/Audio.h"
#include "engine/core/Application.h"
#include "engine/core/Clock.h"
#include "engine/core/Content.h"
#include "engine/core/Geometry.h"
#include "engine/core/Input.h"
#include "engine/core/Object.h"
#include "engine/core/Preferences.h"
#include "engine/core/Scenes.h"
#include "engine/core/Status.h"
#include "engine/core/Step.h"
#include "engine/net/WebClient.h"
#include "engine/view/Atlas.h"
#include "engine/view/Screen.h"

#include <vector>

namespace engine {

class Component;
class Node;

// Everything that exists, and the frame that moves it on. The newest world is the current one; the
// game has one, and each test its own.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;
    static World& Current();

    // One frame: time, input, a change of scene, first starts, frames, steps, late frames, ends of frame,
    // destruction.
    void Frame(double seconds) { Frame(seconds, seconds); }
    void Frame(double seconds, double realSeconds);
    // In place of frames while the player is away: time passes, notices arrive, requests go on.
    void Rest(double realSeconds);

    const std::vector<Node*>& Roots() const { return _roots; }
    void ClearScene(); // destroys all roots that do not survive a scene change, at once; for Scenes
    void Clear();      // destroys everything, at once

    Application application;
    Audio audio;
    Clock clock;
    Content content;
    Input input;
    Preferences preferences;
    Scenes scenes;
    Status status;
    StepScheduler steps;
    WebClient web;
    Atlas atlas{content};
    Screen screen{*this};

    // Of the area in which roots are placed; the screen fits it to the window.
    Vec2 Size() const { return _size; }
    void SetSize(Vec2 value);

private:
    friend class Component;
    friend class Node;

    void StartNew();
    std::size_t CatchUp(std::size_t next); // frames for what has joined the list since then
    void Enter(Component& component);
    void Leave(Component& component);
    void DestroyQueued();
    void Delete(Node& node);

    Vec2 _size{1920, 1080};
    std::vector<Node*> _roots; // owned
    std::vector<Ref<Component>> _starting;
    // Only components that override the moment, and only while live, so hidden nodes cost nothing. A
    // component that leaves becomes a gap, since the list may be in use.
    std::vector<Component*> _framed, _lateFramed;
    bool _hasGaps = false;
    // While everything is destroyed nothing new comes to life: those that make each other anew would go on
    // for ever.
    bool _isEnding = false;
    std::vector<Ref<Node>> _destroyedNodes;
    std::vector<Ref<Component>> _destroyedComponents;
    World* _previous;
};

} // namespace engine
