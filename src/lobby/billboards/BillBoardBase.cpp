/*
 * Registers the base of the billboards, without fields or operations.
 */
#include "lobby/billboards/BillBoardBase.h"

COMPONENT_TYPE(BillBoardBase)
