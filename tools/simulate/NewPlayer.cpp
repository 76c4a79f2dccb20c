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

// As the game starts.
void BeginGame(const std::string& machine, std::uint32_t seed, std::optional<std::uint32_t> machineSeed) {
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
}

CoreMachine& Enter(const std::string& machine) {
    Controller().SetMachineName(machine);
    Controller().Init(nullptr);
    return *Controller().CoreMachine();
}

} // namespace

MachineVisit::MachineVisit(const std::string& machine)
    : Simulation(Enter(machine)), _times(engine::Node::CreateTemplate("Times")) {
    Controller().PuzzleConfig = _times->Add<PuzzleConfig>();
}

MachineVisit::~MachineVisit() {
    Controller().OnExitMachine();
}

bool MachineVisit::CanSpin() const {
    return Controller().GameData().HasEnoughCredits();
}

Simulation::Round MachineVisit::Spin() {
    Controller().AddSpinCount();
    Round round = PlayRound();
    if (Controller().Special == SpecialMode::DoubleWin)
        AddWin(Controller().GameData().RoundWinAmount());
    Controller().Special = SpecialMode::Normal;
    Controller().CoreMachine()->EndRound();
    Controller().UpdateBetAfterWindowClosed();
    return round;
}

std::uint64_t MachineVisit::Bet() const {
    return Controller().GameData().BetAmount();
}

void MachineVisit::PayBet() {
    if (Controller().Special != SpecialMode::FreeMaxBet)
        Controller().GameData().SubtractCreditsFromBet();
    Controller().GameData().SetWinAmount(0);
}

void MachineVisit::AddWin(std::uint64_t credits) {
    Controller().GameData().AddWinAmount(credits);
}

NewPlayer::NewPlayer(const std::string& machine, std::uint32_t seed, std::optional<std::uint32_t> machineSeed)
    : MachineVisit((BeginGame(machine, seed, machineSeed), machine)) {}
