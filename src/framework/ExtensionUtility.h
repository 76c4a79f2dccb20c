#pragma once
#include "engine/core/Node.h"

#include <algorithm>
#include <string_view>

namespace ExtensionUtility {

// The child of that name, which may be a path such as "Frame/Title"; else the first one further below, child
// by child. Null if there is none.
inline engine::Node* FindDeepChild(engine::Node& parent, std::string_view name) {
    return parent.FindDeep(name);
}

// Whether two ranges overlap or touch. Either end of a range may come first.
inline bool IsVectorCross(engine::Vec2 a, engine::Vec2 b) {
    return std::max(std::min(a.x, a.y), std::min(b.x, b.y)) <=
        std::min(std::max(a.x, a.y), std::max(b.x, b.y));
}

} // namespace ExtensionUtility
