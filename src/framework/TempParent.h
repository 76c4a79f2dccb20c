#pragma once
#include "framework/Singleton.h"

// Keeps views that nobody shows for the moment from one scene to the next. They stay alive below it, so that
// their counts and clocks go on.
class TempParent : public Singleton<TempParent> {
    COMPONENT(TempParent, Singleton<TempParent>)
public:
    void OnCreate() override;
    void StorageObject(engine::Node* object); // null is ignored

private:
    engine::Ref<engine::Node> _holder;
};
