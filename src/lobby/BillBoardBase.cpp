/*
 * Registers the component type BillBoardBase, without any fields or operations.
 */
#include "lobby/BillBoardBase.h"

COMPONENT_TYPE(BillBoardBase)
