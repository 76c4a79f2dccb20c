/*
 * Defines the component type of a carousel panel, with no fields listed.
 */
#include "ui/billboards/BillBoardBase.h"

COMPONENT_TYPE(BillBoardBase)
