/*
 * Declares the generator that CoreMachine makes for a machine with a single line. It holds the
 * machine and the checker by reference, so both must outlive it. A call to Roll passes through one
 * Roll...Result method, which chooses the row, and one Construct method, which finds the stops and
 * fills the result. The count for forced wins and the builder live on between calls, so each
 * machine needs a generator of its own.
 */
#pragma once
#include "core/spin/CoreForceWinManager.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/ICoreGenerator.h"
#include "core/spin/PayoutBuilder.h"

class CoreChecker;

// Plays machines with one line: first draws a win, a near hit or a loss, then stops that show exactly that.
class CoreGenerator : public ICoreGenerator {
public:
    CoreGenerator(CoreMachine& machine, CoreChecker& checker);
    std::shared_ptr<CoreSpinResult> Roll(const std::shared_ptr<CoreSpinInput>& input) override;

private:
    using Result = std::shared_ptr<CoreSpinResult>;
    using Input = std::shared_ptr<CoreSpinInput>;

    Result RollGeneralSpinResult(const Input& input);
    Result RollFreeSpinResult(const Input& input);
    Result RollFixWildResult(const Input& input);
    const PimRow& RollRow(const BasePimConfig& table, const std::vector<float>& weights);

    Result ConstructWinResult(const Input& input, const PimRow& row);
    Result ConstructNearHitResult(const Input& input, const PimRow& row);
    Result ConstructLossResult(const Input& input);
    void BuildStops(CoreSpinResult& result, const CoreSpinInput& input, const PimRow& row);
    void ApplySymbolRestrictionToSpinResult(CoreSpinResult& result, const CoreSpinInput& input);
    StopIndexes GenerateStopIndexesForCanNotAny(const PerReel<CoreSymbol>& fixed, const PimRow& row);
    void RollSlideInfoInResult(CoreSpinResult& result, const PimRow& row);

    // Moves the row that a near hit shows off the line.
    void OffsetNearHitResult(CoreSpinResult& result, const PimRow& row);
    bool IsOffLine(const CoreSpinResult& result, const StopIndexes& stops, const PimRow& row) const;
    int RollNeighborSymbolIndex(int reel, int stop, const PimRow& row);

    bool LossGenerateSingleSymbolIndex(const CoreSpinResult& result, StopIndexes& stops, int reel);
    void FillSlideInfoInResult(CoreSpinResult& result);

    void FillCollects(CoreSpinResult& result);
    void RandomAttachCollect(
        CoreSpinResult& result, const CoreSymbol& symbol, const std::vector<std::string>& names, float rate);

    CoreMachine& _machine;
    // The order of these members matters, as they are initialized in it: _forceWinManager and
    // _builder are built from _config, _checker and _roller.
    const MachineConfig& _config;
    CoreChecker& _checker;
    IRandomGenerator& _roller;
    CoreForceWinManager _forceWinManager;
    PayoutBuilder _builder;
    // Written at the start of each Roll and read by the methods that draw, so these must not run
    // before it.
    CoreLuckyMode _mode = CoreLuckyMode::Normal;
};
