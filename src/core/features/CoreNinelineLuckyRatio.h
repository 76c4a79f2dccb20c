#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class NinelineLuckyRatioConfig;

// One ratio, drawn on a reel of its own, multiplies all bonus bets that lie on the others.
class CoreNinelineLuckyRatio : public CoreOfState<::SmallGameState::NinelineLuckyRatio> {
public:
    static bool CheckTriggerNinelineLuckyRatio(CoreMachine& machine, const CoreSpinResult& result);

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;

    const std::vector<int>& LuckyRatio() const; // those that can be drawn
    // What the reel shows: the bonus bets have paid once already, and this game adds the drawn ratio to that.
    int LuckyRatioResult() const { return _luckyRatioResult + 1; }
    float BonusBetSymbolsRatio() const { return _bonusBetSymbolsRatio; }

    MachineTestIndieGameResult TakePrize(CoreMachine& machine, std::uint64_t betAmount) override;
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    const NinelineLuckyRatioConfig* _gameConfig = nullptr;
    int _luckyRatioResult = 0;
    float _bonusBetSymbolsRatio = 0; // the sum of all
};
