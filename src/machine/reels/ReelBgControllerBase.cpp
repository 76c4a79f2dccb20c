/*
 * Holds the reel and its latest result for derived decorations; draws nothing itself.
 */
#include "machine/reels/ReelBgControllerBase.h"

COMPONENT_TYPE(ReelBgControllerBase)
