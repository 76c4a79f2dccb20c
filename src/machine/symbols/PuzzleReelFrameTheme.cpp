/*
 * Registers the component type together with its one field, ExtraPosition.
 */
#include "machine/symbols/PuzzleReelFrameTheme.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(PuzzleReelFrameTheme, FIELD(ExtraPosition))
