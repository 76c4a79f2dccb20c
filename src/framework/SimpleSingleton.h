#pragma once
#include "engine/core/Object.h"
#include "framework/Singletons.h"

#include <cassert>
#include <memory>
#include <utility>

// Base of managers that need no node: one shared instance, made when it is first asked for.
//
//   class MissionManager : public SimpleSingleton<MissionManager> { ... };
//   MissionManager::Instance().AddSpins(20);
//
// Managers of one kind may have a base of their own, which is an object.
template <class T, class Base = engine::Object>
class SimpleSingleton : public Base {
public:
    static T& Instance() {
        if (!_instance) {
            assert(!std::exchange(_isBeingMade, true) && "its constructor needs the instance that it makes");
            _instance = std::make_unique<T>();
            _isBeingMade = false;
            Singletons::AtReset([] { _instance.reset(); });
        }
        return *_instance;
    }
    static bool HasInstance() { return _instance != nullptr; }

    void Destroy() { _instance.reset(); } // the next one who asks gets a new one

private:
    inline static std::unique_ptr<T> _instance;
    inline static bool _isBeingMade = false;
};
