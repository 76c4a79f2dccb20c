#pragma once
#include "engine/core/Event.h"

#include <algorithm>
#include <type_traits>
#include <vector>

// What the event bus carries: a plain record of what has happened.
template <class E>
concept TovrelGameEvent = std::is_class_v<E> && std::is_aggregate_v<E>;

// The event bus. Whoever wants to know of an event adds a handler for exactly its class, and handlers are
// called at once and in the order in which they were added. They are never called once their object is gone;
// other changes made during a raise count from the next one.
//
//   struct LevelupEvent { int OldLevel, NewLevel; };
//   TovrelEventManager::instance().AddListener(this, &Bar::OnLevelup); // void OnLevelup(const LevelupEvent&)
//   TovrelEventManager::instance().Raise(LevelupEvent{4, 5});
class TovrelEventManager {
public:
    static TovrelEventManager& instance() {
        static TovrelEventManager manager;
        return manager;
    }

    // With igoreExist the new handler takes the place of all others of its event. They still count as added.
    template <class T, class Base, TovrelGameEvent E>
    void AddListener(T* object, void (Base::*handler)(const E&), bool igoreExist = false) {
        const engine::Delegate<const E&> added(object, handler);
        std::erase_if(_added<E>, [](const auto& entry) { return !entry.Owner(); });
        if (std::ranges::find(_added<E>, added) != _added<E>.end())
            return;
        _added<E>.push_back(added);
        if (igoreExist)
            _listeners<E>.Take();
        _listeners<E>.Add(object, handler);
    }

    template <class T, class Base, TovrelGameEvent E>
    void RemoveListener(T* object, void (Base::*handler)(const E&)) {
        _listeners<E>.Remove(object, handler);
        std::erase(_added<E>, engine::Delegate<const E&>(object, handler));
    }

    template <TovrelGameEvent E>
    void Raise(const E& event) {
        _listeners<E>.Raise(event);
    }

private:
    template <class E>
    inline static engine::Event<const E&> _listeners;
    template <class E>
    inline static std::vector<engine::Delegate<const E&>> _added; // and not removed, also if replaced
};
