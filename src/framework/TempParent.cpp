#include "framework/TempParent.h"

using namespace engine;

COMPONENT_TYPE(TempParent)

void TempParent::OnCreate() {
    _holder = Node::Create("TempParent", &GetNode());
    _holder->clipsChildren = true; // to nothing, since it has no size
}

void TempParent::StorageObject(Node* object) {
    if (object)
        object->SetParent(_holder, true);
}
