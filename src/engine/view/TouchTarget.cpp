#include "engine/view/TouchTarget.h"

namespace engine {

COMPONENT_TYPE(TouchTarget)

} // namespace engine
