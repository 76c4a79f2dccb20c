#pragma once
#include "core/features/CorePlayModuleFixWild.h"

// The same on machines that show several rows: a reel with a wild anywhere stays as it is. Ends early when
// the held reels leave no line that could win.
class CorePlayModuleMultiFixWild : public CorePlayModuleFixWild {
public:
    CorePlayModuleMultiFixWild(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModuleFixWild(SmallGameState::MultiFixWild, machine, generator) {}

    static bool CheckTriggerMultiFixWild(CoreMachine& machine, const CoreSpinResult& result);

    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;

private:
    std::vector<int> FindWildReels(const CoreSpinResult& result) const override {
        return CorePlayModuleHelper::FindFixWildReels(result);
    }
    bool IsOver(const CoreSpinResult& result, const std::vector<int>& wildReels) const override;
};
