#include "engine/core/World.h"

#include "engine/core/Node.h"

#include <cassert>

namespace engine {
namespace {

World* current = nullptr;

// From an index on; returns the one of what has joined the list meanwhile.
template <class List>
std::size_t
RunFrames(const List& list, std::size_t first, void (Component::*moment)(), const bool Component::*started) {
    const std::size_t end = list.size();
    for (std::size_t i = first; i < end; ++i) {
        if (Component* component = list[i]; component && component->*started)
            (component->*moment)();
    }
    return end;
}

void CloseGaps(std::vector<Component*>& list, int Component::*index) {
    std::erase(list, nullptr);
    for (std::size_t i = 0; i < list.size(); ++i)
        list[i]->*index = static_cast<int>(i);
}

} // namespace

World::World() : _previous(current) {
    current = this;
    input.onPause.Add(&audio, &Audio::SetPaused);
    status.Add(&scenes, "scene", [this] { return scenes.Name(); });
}

World::~World() {
    Clear();
    steps.StopAll();
    current = _previous;
}

World& World::Current() {
    assert(current);
    return *current;
}

void World::Frame(double seconds, double realSeconds) {
    clock.Advance(seconds, realSeconds);
    input.HandOut();
    web.Update();
    scenes.Update();
    StartNew();
    std::size_t next = RunFrames(_framed, 0, &Component::OnFrame, &Component::_started);
    steps.Run(false);
    // What has appeared by now will be drawn, so it has its frame and is laid out too; also what a late frame
    // has made.
    next = CatchUp(next);
    const std::size_t late = RunFrames(_lateFramed, 0, &Component::OnLateFrame, &Component::_started);
    CatchUp(next);
    RunFrames(_lateFramed, late, &Component::OnLateFrame, &Component::_started);
    steps.Run(true);
    DestroyQueued();

    if (_hasGaps) {
        CloseGaps(_framed, &Component::_frameIndex);
        CloseGaps(_lateFramed, &Component::_lateFrameIndex);
        _hasGaps = false;
    }
}

std::size_t World::CatchUp(std::size_t next) {
    StartNew();
    clock.SetStill(true); // for them the time begins now
    next = RunFrames(_framed, next, &Component::OnFrame, &Component::_started);
    clock.SetStill(false);
    StartNew();
    return next;
}

void World::Rest(double realSeconds) {
    clock.Advance(0, realSeconds);
    input.HandOut();
    web.Update();
}

void World::StartNew() {
    for (std::size_t i = 0; i < _starting.size(); ++i) { // grows when a start makes others live
        Component* component = _starting[i];
        if (!component || !component->_live || component->_started)
            continue;
        component->_started = true;
        component->OnStart();
    }
    _starting.clear();
}

void World::SetSize(Vec2 value) {
    if (value == _size)
        return;
    _size = value;
    for (Node* root : _roots)
        root->MarkMoved();
}

void World::Enter(Component& component) {
    if (!component._started)
        _starting.push_back(&component);
    if (component.Type().hasFrame) {
        component._frameIndex = static_cast<int>(_framed.size());
        _framed.push_back(&component);
    }
    if (component.Type().hasLateFrame) {
        component._lateFrameIndex = static_cast<int>(_lateFramed.size());
        _lateFramed.push_back(&component);
    }
}

void World::Leave(Component& component) {
    if (component._frameIndex >= 0)
        _framed[component._frameIndex] = nullptr;
    if (component._lateFrameIndex >= 0)
        _lateFramed[component._lateFrameIndex] = nullptr;
    component._frameIndex = component._lateFrameIndex = -1;
    _hasGaps = true;
}

void World::ClearScene() {
    for (Node* root : _roots) {
        if (!root->SurvivesSceneChange())
            root->Destroy();
    }
    DestroyQueued();
}

void World::Clear() {
    _isEnding = true;
    while (!_roots.empty()) {
        _roots.back()->Destroy();
        DestroyQueued();
    }
    _isEnding = false;
}

// Both lists may grow while their objects are told.
void World::DestroyQueued() {
    for (std::size_t i = 0; i < _destroyedComponents.size(); ++i) {
        Component* component = _destroyedComponents[i];
        if (!component)
            continue;
        component->End();
        component->_node->Remove(component);
    }
    _destroyedComponents.clear();

    for (std::size_t i = 0; i < _destroyedNodes.size(); ++i) {
        if (Node* node = _destroyedNodes[i])
            Delete(*node);
    }
    _destroyedNodes.clear();
}

void World::Delete(Node& node) {
    node.Detach(); // from here on nothing below it can become active
    node.UpdateActive();
    // Their last moments may still move others below the node, which end with it too, and save others from
    // there, which live on.
    const auto isBelow = [&node](const Node* other) {
        while (other && other != &node)
            other = other->Parent();
        return other != nullptr;
    };
    for (bool isDone = false; !isDone;) {
        isDone = true;
        std::vector<Component*> components;
        node.GetAllBelow(components);
        const std::vector<Ref<Component>> told(components.begin(), components.end());
        for (const Ref<Component>& component : told) {
            if (!component || component->_ended || !isBelow(&component->GetNode()))
                continue;
            component->End();
            isDone = false;
        }
    }
    delete &node;
}

} // namespace engine
