#include "framework/ObjectPoolManager.h"

COMPONENT_TYPE(ObjectPoolManager)
