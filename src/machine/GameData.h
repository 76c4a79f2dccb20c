#pragma once
#include "core/spin/PlayedMachine.h"

#include <cstdint>
#include <string>
#include <vector>

class CoreSpinResult;

// Bets and wins of a visit to a machine. Every change of bet, win or credits raises a NumberChangeEvent.
class GameData {
public:
    // Begins with the last bet on this device, or with one that suits the player's credits.
    explicit GameData(std::string machine);

    std::uint64_t BetAmount() const { return _played.BetAmount; }
    std::uint64_t MinBetAmount() const { return _betOptions.front(); }
    const std::vector<std::uint64_t>& BetOptions() const { return _betOptions; } // ascending
    int BetIndex() const { return _betIndex; }
    bool IsBetLowest() const { return _betIndex == 0; }
    bool IsBetHighest() const; // that the player's level allows

    // Only as high as the player's level allows; false unless it is the one that was asked for.
    bool SetBetIndex(int index);
    bool SetBetNumber(std::uint64_t bet);      // one close to it
    void SetBetOfOpenRound(std::uint64_t bet); // that very one, whatever bets there are by now
    bool MaxBet() { return SetBetIndex(static_cast<int>(_betOptions.size()) - 1); }
    void RecordLastBet() { _lastBetIndex = _betIndex; }
    void ResetToLastBet() { SetBetIndex(_lastBetIndex); }

    // What the bar shows. It begins anew with some bonus games; the round remembers all.
    std::uint64_t WinAmount() const { return _played.WinAmount; }
    std::uint64_t RoundWinAmount() const { return _wonBefore + WinAmount(); }
    std::uint64_t BookedWinAmount() const { return RoundWinAmount() + _wonBehind; } // all that it has paid
    ::WinType BookedWinType() const;
    ::WinType WinType() const { return _played.WinType; }
    ::NormalWinType NormalWinType() const { return _normalWinType; }
    float GetWinBetRatio() const { return static_cast<float>(WinAmount()) / static_cast<float>(BetAmount()); }
    void RefreshWinType() { RefreshWinType(GetWinBetRatio()); }
    void RefreshWinType(float ratio);

    void BeginRound();
    void BeginSmallGame();
    void SetWinAmount(std::uint64_t amount);                    // without paying anything
    void AddWinAmount(std::uint64_t amount);                    // and pays it
    void AddWinAmountWithoutNumberChange(std::uint64_t amount); // the bar shows the win by itself
    // In a bonus game: the numbers count as long as this win alone is worth.
    void AddSingleWin(std::uint64_t amount, float ratio);
    void AddWinOfSpin(const CoreSpinResult& result);
    void AddWinBehind(std::uint64_t amount); // only the bar counts it to the win

    bool HasEnoughCredits() const;
    void SubtractCreditsFromBet(); // gives the experience of a spin

private:
    void ShowWin(std::uint64_t before) const;
    void AddCredits(std::uint64_t amount);

    PlayedMachine& _played = PlayedMachine::Instance();
    std::string _machineName;
    std::vector<std::uint64_t> _betOptions;
    int _betIndex = 0, _lastBetIndex = 0;
    std::uint64_t _wonBefore = 0; // in this round, before the win that is shown
    std::uint64_t _wonBehind = 0; // and shown beside it
    bool _hasWonJackpot = false;  // in this round
    ::NormalWinType _normalWinType = ::NormalWinType::None;
};
