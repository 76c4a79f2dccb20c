#include "tools/simulate/NewPlayer.h"

#include "core/features/JackpotManagerNew.h"
#include "core/features/LongLuckyPeriodManager.h"
#include "core/features/PuzzleJackpotManager.h"
#include "core/features/RTPCtrlManager.h"
#include "framework/Singletons.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

namespace {

MachineController& Controller() {
    return MachineController::Instance();
}

// As the game starts, and the player comes to the machine.
CoreMachine& Enter(const std::string& machine, std::uint32_t seed, std::optional<std::uint32_t> machineSeed) {
    Singletons::Reset();
    RandomUtility::SeedAllOthers(seed);
    UserBasicData::Instance().UDID = std::to_string(seed);
    UserBasicData::Instance().DeleteFile();
    UserMachineData::Instance().DeleteFile();
    UserDeviceLocalData::Instance().DeleteFile();

    RTPCtrlManager::Instance().Init();
    Controller().SetMachineName(machine);
    PuzzleJackpotManager::Instance().Init();
    LongLuckyPeriodManager::Instance().Init();
    JackpotManagerNew::Instance().Init();
    if (machineSeed)
        UserMachineData::Instance().MachineSeed(machine) = *machineSeed;
    Controller().Init(nullptr);
    return *Controller().CoreMachine();
}

} // namespace

NewPlayer::NewPlayer(const std::string& machine, std::uint32_t seed, std::optional<std::uint32_t> machineSeed)
    : Simulation(Enter(machine, seed, machineSeed)), _times(engine::Node::CreateTemplate("Times")) {
    Controller().PuzzleConfig = _times->Add<PuzzleConfig>();
}

NewPlayer::~NewPlayer() {
    Controller().OnExitMachine();
}

bool NewPlayer::CanSpin() const {
    return Controller().GameData().HasEnoughCredits();
}

Simulation::Round NewPlayer::Spin() {
    Controller().AddSpinCount();
    Round round = PlayRound();
    Controller().CoreMachine()->EndRound();
    Controller().UpdateBetAfterWindowClosed();
    return round;
}

std::uint64_t NewPlayer::Bet() const {
    return Controller().GameData().BetAmount();
}

void NewPlayer::PayBet() {
    Controller().GameData().SubtractCreditsFromBet();
    Controller().GameData().SetWinAmount(0);
}

void NewPlayer::AddWin(std::uint64_t credits) {
    Controller().GameData().AddWinAmount(credits);
}
