#pragma once
#include "core/spin/CoreDefine.h"
#include "machine/reels/ReelBgControllerBase.h"

#include <string>

// The same over the symbols, named in ReelSymbolEffect. Bonus games mark the symbols with it that they keep.
class ReelSymbolControllBase : public ReelBgControllerBase {
    COMPONENT(ReelSymbolControllBase, ReelBgControllerBase)
public:
    // Over a row, 0 being the middle one.
    virtual void
    ShowReelSymbolEffect(int /*row*/, SymbolType /*type*/, bool /*hasBorder*/, const std::string& /*clip*/) {}
    virtual void ResetReelSymbolEffect() {}
};
