/*
 * Registers BlockInput as a component type, without fields or operations.
 */
#include "shell/widgets/BlockInput.h"

COMPONENT_TYPE(BlockInput)
