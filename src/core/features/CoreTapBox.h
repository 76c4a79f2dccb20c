#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <string_view>
#include <vector>

class TapBoxConfig;

// Boxes with prizes: the player taps one after another until one is empty or, on some boards, all are open.
// What the next tap shows is decided beforehand, whichever box it hits. Also for chips, ducks and money bags.
class CoreTapBox : public CoreOfState<::SmallGameState::TapBox> {
public:
    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;
    MachineTestIndieGameResult TakePrize(CoreMachine& machine, std::uint64_t betAmount) override;
    SmallGameMomentType PrizeMoment() const override { return _prizeMoment; }

    float FetchWinRatio(); // of the next box; 0 once all have been taken
    bool IsEnd() const { return _tapIndex >= _winRatios.size(); }
    float CurWinRatio() const; // of the boxes so far
    int TapBoxTotalBoxNum() const;
    const std::vector<float>& WinRatios() const { return _winRatios; } // the last is 0 for an empty box
    double TotalWinRatio() const;
    std::uint64_t GetWinAmout(std::uint64_t normalizedBet) const; // of the whole game
    std::string GetRatioCustomData(std::string_view delimitor) const;

private:
    float GenerateWinRatio(IRandomGenerator& roller, std::size_t tapIndex) const;

    const TapBoxConfig* _basicConfig = nullptr; // of the machine
    SmallGameMomentType _prizeMoment = SmallGameMomentType::Front;
    std::vector<float> _winRatios; // by tap
    std::size_t _tapIndex = 0;     // boxes that the player has opened
};
