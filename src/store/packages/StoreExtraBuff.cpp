#include "store/packages/StoreExtraBuff.h"

COMPONENT_TYPE(StoreExtraBuff)
