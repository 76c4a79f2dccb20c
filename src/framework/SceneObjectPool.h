#pragma once
#include "engine/core/Component.h"

#include <deque>
#include <map>
#include <string>

// Views that are not needed for the moment, by name. They wait below this node, hidden and otherwise as they
// were given back: whoever takes one sets it up anew and gives it a parent.
class SceneObjectPool : public engine::Component {
    COMPONENT(SceneObjectPool, engine::Component)
public:
    // The one that waits longest, or a new root; null if the template cannot be loaded.
    engine::Node* GetReusableObject(const std::string& name, const std::string& assetPath);
    void RestoreObject(const std::string& name, engine::Node& object); // without a name it is destroyed

    void ClearReuseCell(const std::string& name);
    void ClearReuseCell(); // of all names

private:
    std::map<std::string, std::deque<engine::Ref<engine::Node>>> _extraRecycleList;
};
