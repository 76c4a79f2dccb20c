#include "machine/PuzzleConfig.h"

#include "core/spin/CoreMachine.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "utility/StringParsing.h"

COMPONENT_TYPE(
    PuzzleConfig,
    FIELD(postSpinWaitTimeWhenRespin),
    FIELD(pressAutoSpinTime),
    FIELD(tryStartRoundDelay),
    FIELD(spinReelAudioDelay),
    FIELD(freeSpinReelAudioDelay),
    FIELD(rewindSpinReelAudioDelay),
    FIELD(rewindSwitchAudioDelay),
    FIELD(_m3OnIpad),
    FIELD(_m4OnIpad),
    FIELD(lowWinTickTime),
    FIELD(highWinTickTime),
    FIELD(epicWinTickTime),
    FIELD(_reelSpinTime),
    FIELD(_reelFreeSpinTime),
    FIELD(_hypeTimeForReel34Machine),
    FIELD(_hypeTimeForReel5Machine),
    FIELD(_hypeTimeForReel9Machine),
    FIELD(_respinWinTickTime),
    FIELD(_bigWinTickTime),
    FIELD(_hugeWinTickTime),
    FIELD(_incredibleWinTickTime))

void PuzzleConfig::Check(std::vector<std::string>& problems) {
    if (_reelSpinTime.empty() || _reelFreeSpinTime.empty())
        problems.emplace_back("reelSpinTime and reelFreeSpinTime need an entry for each reel");
}

const std::vector<float>& PuzzleConfig::GetReelSpinTime(const std::vector<float>& ownTimes) const {
    if (MachineController::Instance().CoreMachine()->SmallGameState() == SmallGameState::FreeSpin)
        return _reelFreeSpinTime;
    return ownTimes.empty() || _useGoldFinger ? _reelSpinTime : ownTimes;
}

void PuzzleConfig::SetSpinTimesGoldFinger(const std::string& times) {
    _useGoldFinger = true;
    StringUtility::SetValueArray(_reelSpinTime, times, /*clear=*/false);
}

void PuzzleConfig::SetFreespinTimesGoldFinger(const std::string& times) {
    _useGoldFinger = true;
    StringUtility::SetValueArray(_reelFreeSpinTime, times, /*clear=*/false);
}

float PuzzleConfig::GetHypeTime() const {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    return basic.ReelCount == 5   ? _hypeTimeForReel5Machine
        : basic.IsMultiRowMachine ? _hypeTimeForReel9Machine
                                  : _hypeTimeForReel34Machine;
}

float PuzzleConfig::GetReelFrameScaleOnIpad() const {
    return MachineController::Instance().BasicConfig().ReelCount == 3 ? _m3OnIpad : _m4OnIpad;
}

float PuzzleConfig::GetNumberTickTime() const {
    const MachineController& machine = MachineController::Instance();
    const CoreSpinResult& result = *machine.GetCurSpinResult();
    if (machine.CoreMachine()->ShouldRespin())
        return result.WinRatio > 0 ? _respinWinTickTime : 0;
    if (result.IsJackpotWin)
        return epicWinTickTime;
    switch (machine.GameData().WinType()) {
    case WinType::Normal:
        return result.NormalWinType == NormalWinType::High ? highWinTickTime
            : result.NormalWinType == NormalWinType::Low   ? lowWinTickTime
                                                           : 0;
    case WinType::Big:
        return _bigWinTickTime;
    case WinType::Huge:
        return _hugeWinTickTime;
    case WinType::Epic:
        return epicWinTickTime;
    case WinType::Incredible:
        return _incredibleWinTickTime;
    case WinType::None:
    case WinType::Jackpot:
        return 0;
    }
    return 0;
}
