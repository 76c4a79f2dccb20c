#include "engine/view/TouchTarget.h"

namespace engine {

COMPONENT_TYPE(TouchTarget)
COMPONENT_TYPE(TouchGroup, FIELD(takesTouches))

} // namespace engine
