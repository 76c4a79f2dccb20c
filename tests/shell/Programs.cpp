#include "tests/shell/Programs.h"

#include "engine/core/Files.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/TimeUtility.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <sstream>

using engine::Json, engine::ReadFile;

namespace {

// Puts the lobby where it shows the machine that was played last: this is the first of the large ones, or of
// the small ones behind them, or of those in the VIP room.
void ShowInLobby(const std::string& machine) {
    std::istringstream rows(
        *ReadFile(SOURCE_FOLDER "/content/workbooks/Game/GameSetting_MachineUnlockSetting.tsv"));
    int large = 0;
    std::string own;
    for (std::string row; std::getline(rows, row);) {
        large += row.find("\tNormal\t") != row.npos;
        if (row.starts_with(machine + "\t"))
            own = row;
    }
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    records.MapRoomLastStayPos = own.find("\tTiny\t") != own.npos ? 430 * large : 0;
    records.ISInVIPMapRoom = own.find("\tVip\t") != own.npos;
}

} // namespace

void HasSeenAllWindows() {
    LocalNotificationService::Instance().Permit(true);
    UserDeviceLocalData::Instance().NotificationToggle = true;
    UserDeviceLocalData::Instance().GuidedSystem = ~std::uint64_t{0};
    const auto tomorrow =
        static_cast<std::uint64_t>(std::time(nullptr)) + 86400; // midnight may come meanwhile
    UserBasicData::Instance().LastDayBonusDateTime = TimeUtility::ConvertTimeStampToDate(tomorrow);
    UserBasicData::Instance().HasBoughtSpecialOffer = true;
    UserBasicData::Instance().LastGuideStarCommentTime = static_cast<std::uint64_t>(std::time(nullptr));
    UserBasicData::Instance().Save();
}

Programs::Programs() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server"); // where a server keeps payments
}

pid_t Programs::Start(const std::string& script, const std::string& options) {
    engine::ReplaceFile(folder + "script.txt", script);
    const std::string program = std::filesystem::canonical(BUILD_FOLDER "/zelvora");
    const std::string command = "cd '" + folder + "' && exec '" + program + "' --headless --fast" +
        " --data data --size 640x360 --script script.txt " + options + " > said 2> errors";
    const pid_t game = fork();
    if (game == 0) {
        execl("/bin/sh", "sh", "-c", command.c_str(), nullptr);
        _exit(127);
    }
    return game;
}

int Programs::Play(const std::string& script, const std::string& options) {
    int status = -1;
    waitpid(Start(script, options), &status, 0);
    if (WIFSIGNALED(status)) // of which the program itself says nothing
        std::ofstream(folder + "errors", std::ios::app) << "ended by " << strsignal(WTERMSIG(status)) << '\n';
    return status;
}

std::vector<Json> Programs::States() {
    std::istringstream lines(*ReadFile(folder + "said"));
    std::vector<Json> states;
    for (std::string line; std::getline(lines, line);)
        states.push_back(Json::parse(line));
    return states;
}

void Programs::Begin(const std::string& machine, const std::string& device) {
    TestGame game;
    game.world.application.dataFolder = folder + device;
    UserBasicData::Instance().IsFirstSpin = false;
    UserBasicData::Instance().SetUserLevelData({100, 0}, false);
    UserBasicData::Instance().SetVIPPoint(1'000'000, false);
    UserBasicData::Instance().TotalPayAmount = 100;
    UserBasicData::Instance().PayMachineStartTimeStamp = 1; // the event is not new to him
    UserBasicData::Instance().PayMachineLockStateDic = {{"M101", 3}, {"M102", 3}}; // which he has opened
    UserMachineData::Instance().CurrentNormalMachine = machine;
    UserMachineData::Instance().MachineSeed(machine) = 15; // 50 spins without a game that waits for hands
    CreditsManager::Instance().SetCredits(1'000'000'000);
    UserDeviceLocalData::Instance().BetNumber = 10'000;
    UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(machine, machine); // knows the rules
    ShowInLobby(machine);
    HasSeenAllWindows();
    UserDeviceLocalData::Instance().Save();
}
