#pragma once
#include "engine/view/TouchTarget.h"

// A panel of the lobby's carousel, which BillBoardManager puts there. A tap on it is its click.
class BillBoardBase : public engine::TouchTarget {
    COMPONENT(BillBoardBase, engine::TouchTarget)
};
