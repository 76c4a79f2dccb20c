#include "ui/widgets/BlockInput.h"

COMPONENT_TYPE(BlockInput)
