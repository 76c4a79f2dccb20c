#include "framework/PointerEventListener.h"

#include "engine/core/World.h"

using namespace engine;

COMPONENT_TYPE(PointerEventListener)

PointerEventListener* PointerEventListener::Get(Node* view) {
    if (!view)
        return nullptr;
    PointerEventListener* listener = view->Get<PointerEventListener>();
    return listener ? listener : view->Add<PointerEventListener>();
}

void PointerEventListener::OnPress(Vec2 /*point*/) {
    Input& input = World::Current().input;
    if ((onSelect || onUpdateSelect || onSubmit) && input.Focus() != this) {
        input.SetFocus(this, false);
        Tell(onSelect);
    }
    Tell(onDown);
}

void PointerEventListener::OnFrame() {
    if (onUpdateSelect && World::Current().input.Focus() == this)
        Tell(onUpdateSelect);
}

void PointerEventListener::OnKey(EditKey key) {
    if (key == EditKey::Enter)
        Tell(onSubmit);
}

void PointerEventListener::Tell(VoidDelegate handler) const {
    if (handler)
        handler(GetNode());
}
