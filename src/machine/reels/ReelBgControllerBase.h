#pragma once
#include "engine/core/Component.h"

#include <memory>

class CoreSpinResult;
class PuzzleReel;

// What decorates one reel and follows its spins, such as a picture that lights up for a wild. Machines name
// the template of one behind the symbols in SpecialReelBackReelBg; it stands where its reel does.
class ReelBgControllerBase : public engine::Component {
    COMPONENT(ReelBgControllerBase, engine::Component)
public:
    virtual void Init(const PuzzleReel& reel) { _reel = &reel; }
    virtual void StartRoll(const std::shared_ptr<const CoreSpinResult>& result) { _result = result; }
    virtual void StopRoll() {} // the reel has landed

protected:
    const PuzzleReel* _reel = nullptr;
    std::shared_ptr<const CoreSpinResult> _result; // of the last spin; null before the first
};
