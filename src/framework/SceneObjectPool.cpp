/*
 * Keeps nodes in one queue per name. RestoreObject appends at the back, and GetReusableObject
 * takes from the front or creates a node when nothing waits.
 */
#include "framework/SceneObjectPool.h"

#include "framework/UIUtility.h"

using namespace engine;

COMPONENT_TYPE(SceneObjectPool)

Node* SceneObjectPool::GetReusableObject(const std::string& name, const std::string& assetPath) {
    std::deque<Ref<Node>>& waiting = _extraRecycleList[name];
    if (waiting.empty())
        return UIUtility::CreateObj(assetPath);
    Node* object = waiting.front();
    waiting.pop_front();
    object->SetActive(true);
    return object;
}

void SceneObjectPool::RestoreObject(const std::string& name, Node& object) {
    if (name.empty())
        return object.Destroy();
    _extraRecycleList[name].emplace_back(&object);
    object.SetParent(&GetNode());
    object.SetActive(false);
}

void SceneObjectPool::ClearReuseCell(const std::string& name) {
    for (const Ref<Node>& object : _extraRecycleList[name])
        object->Destroy();
    _extraRecycleList.erase(name);
}

void SceneObjectPool::ClearReuseCell() {
    // The name is copied, since the key lives in the very entry that ClearReuseCell erases while
    // it still uses its parameter.
    while (!_extraRecycleList.empty())
        ClearReuseCell(std::string(_extraRecycleList.begin()->first));
}
