#include "machine/GameData.h"

#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreUtility.h"
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "progress/rules/BuffManager.h"
#include "progress/rules/DoubleLevelUpHelper.h"
#include "progress/rules/UserLevelSystem.h"
#include "social/rules/ClubManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/MathUtility.h"

#include <cmath>

namespace {

constexpr float kInitBetAmountFactor = 0.05f; // of the credits, for the first bet on a device

void RaiseNumberChange(
    NumberChangeEventType type, std::uint64_t before, std::uint64_t now, const std::string& machine) {
    TovrelEventManager::instance().Raise(NumberChangeEvent{type, before, now, machine});
}

// Halves the ladder and takes the nearest of the bets that it looks at, not always the nearest of all.
// Players' last bets have always been found this way.
int BinaryFindBetIndex(const std::vector<std::uint64_t>& ladder, std::uint64_t bet) {
    const auto distance = [&](int index) {
        return std::max(ladder[index], bet) - std::min(ladder[index], bet);
    };
    int low = 0, high = static_cast<int>(ladder.size()) - 1;
    int middle = high / 2, best = middle;
    do {
        if (ladder[middle] == bet)
            return middle;
        if (distance(middle) < distance(best))
            best = middle;
        (ladder[middle] < bet ? low : high) = middle;
        middle = (low + high) / 2;
    } while (middle != low && middle != high);
    return best;
}

std::uint64_t GetMaxBet(const std::string& machine) {
    const auto level = static_cast<int>(UserBasicData::Instance().UserLevel().Level);
    return BetUnlockSettingConfig::Instance().GetMaxBet(machine, level);
}

// The highest that holds: they don't multiply each other.
float ExperienceFactor() {
    const bool isDouble =
        DoubleLevelUpHelper::Instance().IsInDouble() || BuffManager::Instance().HasBuff(BuffId::Exp2X);
    return std::max(isDouble ? 2.0f : 1.0f, ClubManager::Instance().GetLevelUpRatio());
}

} // namespace

GameData::GameData(std::string machine)
    : _machineName(std::move(machine)),
      _betOptions(BetOptionConfig::Instance().GetMachineBetOptions(_machineName)) {
    _played.BetAmount = _played.WinAmount = 0;
    _played.WinType = ::WinType::None;
    const std::uint64_t lastBet = UserDeviceLocalData::Instance().BetNumber;
    if (lastBet != 0) {
        SetBetNumber(lastBet);
        return;
    }
    const float credits = static_cast<float>(CreditsManager::Instance().Credits());
    const auto bet = static_cast<std::uint64_t>(kInitBetAmountFactor * credits);
    SetBetIndex(MathUtility::GetLocateIndex(_betOptions, bet));
}

bool GameData::IsBetHighest() const {
    return _played.BetAmount == GetMaxBet(_machineName);
}

bool GameData::SetBetIndex(int index) {
    if (index < 0 || index >= std::ssize(_betOptions))
        return false;
    const std::uint64_t highest = GetMaxBet(_machineName);
    _betIndex = std::min(index, MathUtility::GetLocateIndex(_betOptions, highest));
    _played.BetAmount = _betOptions[_betIndex];
    const std::uint64_t lastBet =
        std::exchange(*UserDeviceLocalData::Instance().BetNumber, _played.BetAmount);
    if (lastBet != _played.BetAmount)
        RaiseNumberChange(NumberChangeEventType::Type_BetAmount, lastBet, _played.BetAmount, _machineName);
    return _betIndex == index;
}

bool GameData::SetBetNumber(std::uint64_t bet) {
    if (bet >= _betOptions.back())
        return MaxBet();
    return SetBetIndex(bet <= _betOptions.front() ? 0 : BinaryFindBetIndex(_betOptions, bet));
}

void GameData::SetBetOfOpenRound(std::uint64_t bet) {
    SetBetNumber(bet);
    const std::uint64_t before = std::exchange(_played.BetAmount, bet);
    UserDeviceLocalData::Instance().BetNumber = bet;
    RaiseNumberChange(NumberChangeEventType::Type_BetAmount, before, bet, _machineName);
}

void GameData::RefreshWinType(float ratio) {
    _played.WinType = PuzzleUtility::GetWinType(ratio);
    const auto& result = MachineController::Instance().GetCurSpinResult();
    if (result && result->IsJackpotWin) {
        _played.WinType = ::WinType::Jackpot;
        _hasWonJackpot = true;
    }
    _normalWinType =
        _played.WinType == ::WinType::Normal ? PuzzleUtility::GetNormalWinType(ratio) : ::NormalWinType::None;
}

::WinType GameData::BookedWinType() const {
    const float ratio = static_cast<float>(BookedWinAmount()) / static_cast<float>(BetAmount());
    return _hasWonJackpot ? ::WinType::Jackpot : PuzzleUtility::GetWinType(ratio);
}

void GameData::BeginRound() {
    _wonBefore = _wonBehind = 0;
    SetWinAmount(0);
    _played.WinType = ::WinType::None; // also if the last spin has won a jackpot
    _hasWonJackpot = false;
}

void GameData::BeginSmallGame() {
    _wonBefore = RoundWinAmount();
    SetWinAmount(0);
}

void GameData::SetWinAmount(std::uint64_t amount) {
    const std::uint64_t before = std::exchange(_played.WinAmount, amount);
    RefreshWinType();
    ShowWin(before + _wonBehind);
}

void GameData::AddWinAmount(std::uint64_t amount) {
    SetWinAmount(_played.WinAmount + amount);
    AddCredits(amount);
}

void GameData::AddSingleWin(std::uint64_t amount, float ratio) {
    const std::uint64_t before = std::exchange(_played.WinAmount, _played.WinAmount + amount);
    RefreshWinType(ratio);
    ShowWin(before + _wonBehind);
    AddCredits(amount);
}

void GameData::AddWinBehind(std::uint64_t amount) {
    const std::uint64_t before = _played.WinAmount + std::exchange(_wonBehind, _wonBehind + amount);
    RefreshWinType(static_cast<float>(amount) / static_cast<float>(_played.BetAmount)); // while they count
    ShowWin(before);
    AddCredits(amount);
    RefreshWinType();
}

void GameData::ShowWin(std::uint64_t before) const {
    RaiseNumberChange(
        NumberChangeEventType::Type_WinAmount, before, _played.WinAmount + _wonBehind, _machineName);
}

void GameData::AddWinOfSpin(const CoreSpinResult& result) {
    AddSingleWin(result.WinAmount, result.WinRatio);
}

void GameData::AddCredits(std::uint64_t amount) {
    CreditsManager& credits = CreditsManager::Instance();
    const std::uint64_t before = credits.Credits();
    credits.AddCredits(amount, CreditsChangeSource::Win, /*save=*/false);
    const float seconds = MachineController::Instance().PuzzleConfig->GetNumberTickTime();
    TovrelEventManager::instance().Raise(CoinTextTickEvent{seconds, -1});
    RaiseNumberChange(NumberChangeEventType::Type_Credits, before, credits.Credits(), _machineName);
}

void GameData::AddWinAmountWithoutNumberChange(std::uint64_t amount) {
    _played.WinAmount += amount;
    RefreshWinType();
    CreditsManager& credits = CreditsManager::Instance();
    const std::uint64_t before = credits.Credits();
    credits.AddCredits(amount, CreditsChangeSource::Win, /*save=*/false);
    RaiseNumberChange(NumberChangeEventType::Type_Credits, before, credits.Credits(), _machineName);
}

bool GameData::HasEnoughCredits() const {
    return CreditsManager::Instance().Credits() >= _played.BetAmount;
}

void GameData::SubtractCreditsFromBet() {
    if (!HasEnoughCredits())
        return;
    CreditsManager::Instance().SubtractCredits(_played.BetAmount, CreditsChangeSource::Spin, /*save=*/false);
    // In single precision, and halves to even, as experience has always been counted.
    const float experience = static_cast<float>(_played.BetAmount) * ExperienceFactor();
    UserLevelSystem::Instance().AddLevelXP(std::llrint(experience), /*save=*/false);
}
