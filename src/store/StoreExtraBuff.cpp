/*
 * Registers the component's type, without binding a field or an operation.
 */
#include "store/StoreExtraBuff.h"

COMPONENT_TYPE(StoreExtraBuff)
