#pragma once
#include "framework/PopViewManager.h"
#include "framework/Singletons.h"

// Marks the component that a view template is registered by.
class TemplateComponent : public engine::Component {};

// Base of managers that bring a prepared view along: made from the template that PopViewManager knows by the
// name of the class.
template <class T>
class TemplateSingleton : public TemplateComponent {
public:
    // Null before the template is registered, and for ever after the view was destroyed.
    static T* Instance() {
        if (_wasMade)
            return _instance;
        engine::Node* view = PopViewManager::Instance().LoadTemplate(std::string(T::StaticType().name));
        if (!view)
            return nullptr;
        T* component = view->Get<T>();
        _instance = component ? component : view->Add<T>();
        _wasMade = true;
        Singletons::AtReset([] { _wasMade = false; });
        return _instance;
    }

private:
    inline static engine::Ref<T> _instance;
    inline static bool _wasMade = false;
};
