#pragma once
#include "engine/core/Node.h"

#include <string>

namespace ActivityIcons {

engine::Node* Add(const std::string& path, int level); // null without such a template
void Remove(engine::Node& icon);

} // namespace ActivityIcons

// An icon that leads to a running event, among those that PopWindowManager has. Whoever shows the event keeps
// it like a Ref to its view, which is null while there is none.
template <class View>
class ActivityIcon : public engine::Ref<View> {
public:
    void Show(const std::string& path, int level) { // unless there is one
        engine::Node* icon = *this ? nullptr : ActivityIcons::Add(path, level);
        if (icon)
            engine::Ref<View>::operator=(icon->template Get<View>());
    }
    void Remove() {
        if (*this)
            ActivityIcons::Remove((*this)->GetNode());
        engine::Ref<View>::operator=(nullptr);
    }
};
