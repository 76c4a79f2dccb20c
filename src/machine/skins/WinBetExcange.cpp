/*
 * Exposes the parts of a bet and win display as named fields, with no behaviour of its own.
 */
#include "machine/skins/WinBetExcange.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/widgets/NumberTickHandler.h"

COMPONENT_TYPE(
    WinBetExcange,
    FIELD(betTipsParent),
    FIELD(betText),
    FIELD(winTickHandler),
    FIELD(betTickHandler),
    FIELD(betWinFrame),
    FIELD(InputCardImg),
    FIELD(WinBetObject))
