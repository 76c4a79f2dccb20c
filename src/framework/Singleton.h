#pragma once
#include "engine/core/Component.h"
#include "engine/core/Node.h"

#include <vector>

// The root that carries the managers which are components. It outlives every scene.
namespace GameInstance {
engine::Node& Holder();
}

// Base of managers that have frames, steps or slots. A scene may place one; otherwise it is made when it is
// first asked for. Of several the newest is the shared instance, even while its node is hidden.
//
//   class GameTimer : public Singleton<GameTimer> {
//       COMPONENT(GameTimer, Singleton<GameTimer>)
template <class T>
class Singleton : public engine::Component {
public:
    static T& Instance() {
        while (!_made.empty()) {
            Singleton* newest = _made.back();
            if (newest && newest->GetNode().IsInWorld())
                return static_cast<T&>(*newest);
            _made.pop_back(); // destroyed, or part of a template
        }
        return *GameInstance::Holder().Add<T>();
    }

protected:
    Singleton() { _made.push_back(this); }

private:
    inline static std::vector<engine::Ref<Singleton>> _made;
};
