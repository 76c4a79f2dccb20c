#pragma once
#include <memory>

class CoreSpinResult;
struct CoreSpinInput;

// Decides how a machine's spins end. All that it draws comes from the machine's generator, in an order that
// stored seeds rely on.
class ICoreGenerator {
public:
    virtual ~ICoreGenerator() = default;
    virtual std::shared_ptr<CoreSpinResult> Roll(const std::shared_ptr<CoreSpinInput>& input) = 0;
};
