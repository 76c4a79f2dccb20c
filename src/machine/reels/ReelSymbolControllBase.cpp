/*
 * Adds two hooks for symbol effects to a reel decoration, both empty here.
 */
#include "machine/reels/ReelSymbolControllBase.h"

COMPONENT_TYPE(ReelSymbolControllBase)
