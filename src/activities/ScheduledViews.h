#pragma once
#include "engine/core/Log.h"
#include "engine/core/Node.h"

#include <string>

// Views that rows of the schedule name. The schedule comes before the bundles that bring them, so nobody
// could look at them when it came.
namespace ScheduledViews {

// The view as what the game expects it to be. Null if it is something else: then it goes, with a warning,
// since players could neither use nor close it.
template <class T>
T* Expect(engine::Node* view, const std::string& path) {
    T* expected = view ? view->Get<T>() : nullptr;
    if (view && !expected) {
        engine::LogWarning("the schedule names ", path, ", which is no ", T::StaticType().name);
        view->SetActive(false);
        view->Destroy();
    }
    return expected;
}

} // namespace ScheduledViews
