#include "tests/kills/KilledGame.h"

#include "assets/AssetManager.h"
#include "engine/core/Files.h"
#include "lobby/settings/DeleteAccountPanel.h"
#include "lobby/settings/SettingController.h"
#include "machine/MachineController.h"
#include "sdk/PaymentProvider.h"
#include "store/rules/StoreManager.h"
#include "tests/LongRun.h"
#include "tests/TestLogin.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "utility/DeviceUtility.h"

#include <fcntl.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <optional>
#include <utility>

using engine::Json;

namespace {

int changesLeft = 0; // until this process is killed; 0: it lives on

void CountChange() {
    if (changesLeft > 0 && --changesLeft == 0)
        kill(getpid(), SIGKILL);
}

// How often each other thread has had its turn. None if one is awake.
std::optional<std::string> TurnsOfSleepers() {
    std::string turns;
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
        const std::string id = thread.path().filename();
        if (id == std::to_string(getpid()))
            continue;
        if (engine::ReadFile(thread.path() / "stat").value_or("").find(") S ") == std::string::npos)
            return std::nullopt;
        turns += id + ' ' + engine::ReadFile(thread.path() / "schedstat").value_or("");
    }
    return turns;
}

// A server that has just started is still making its threads. The locks that this takes would stay closed for
// ever in a process that is forked meanwhile. Threads are looked at one after the other: all sleep at once
// only if none has had a turn until the next look.
void WaitForSleepingThreads() {
    std::optional<std::string> last, turns;
    do {
        last = std::exchange(turns, TurnsOfSleepers());
    } while (!turns || turns != last);
}

} // namespace

// In place of the system's.
extern "C" int rename(const char* from, const char* to) noexcept {
    CountChange();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" ssize_t pwrite(int file, const void* bytes, size_t count, off_t place) {
    CountChange();
    return syscall(SYS_pwrite64, file, bytes, count, place);
}
extern "C" int remove(const char* path) noexcept {
    CountChange();
    return unlinkat(AT_FDCWD, path, std::filesystem::is_directory(path) ? AT_REMOVEDIR : 0);
}

void DieAtChange(int number) {
    changesLeft = number;
}

LivingGame::LivingGame(
    const std::string& folder,
    const std::string& device,
    const std::string& server,
    const std::function<void()>& changeContent) {
    world.application.contentFolder = BUILD_FOLDER "/content";
    world.application.dataFolder = folder;
    world.application.serverUrl = server;
    world.application.isOnline = true;
    world.preferences.Open(folder + "/preferences.json");
    if (DeviceUtility::GetDeviceId() != device)
        DeviceUtility::SetDeviceId(device);
    AssetManager::Instance().OpenSources();
    if (changeContent)
        changeContent();
    *UserBasicData::Instance().IsFirstSpin = false; // or it would lead into a machine
    heard.emplace();
    world.scenes.Open("StartLoading");
    while (!ScenesController::Instance().IsInMainMapScene() && !IsInMachine() && !IsAsked()) {
        Frame();
        if (IdentityProvider::Instance().Question())
            TestLogin::Answer("Ann");
    }
    Settle();
}

void LivingGame::Settle() {
    for (int quietFrames = 0; quietFrames < 5; ++quietFrames) {
        if (Frame())
            quietFrames = 0;
    }
}

void LivingGame::PlayUntil(const std::function<bool()>& isThere) {
    for (int frame = 0; !isThere(); frame += !Frame()) {
        if (frame > 100'000)
            throw std::runtime_error("stuck: " + world.status.ToJson());
    }
}

void LivingGame::LeaveAndComeBack() {
    world.input.Pause();
    Frame();
    world.input.Resume();
    Frame();
}

void LivingGame::LogIn(UserSocialState service) {
    if (UserLoginStateHelper::IsDeviceLoginState()) {
        TestLogin::LogIn(service, "Ann");
        Settle();
    }
    if (IsAsked()) {
        UserDataHelper::Instance().UseServerData();
        Settle();
    }
}

void LivingGame::Delete() {
    SettingController::Instance()->ShowDeletePanel();
    SettingController::Instance()->GetNode().GetBelow<DeleteAccountPanel>()->DeleteAccount();
    Settle();
}

void LivingGame::Save(std::uint64_t credits) {
    CreditsManager::Instance().SetCredits(credits);
    UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
    Settle();
}

void LivingGame::AskToPay(const std::string& product) {
    StoreManager::Instance().InitiatePurchase(product);
    Settle();
}

void LivingGame::Pay() {
    PaymentProvider::Instance().Answer(/*isAccepted=*/true);
    Settle();
}

void LivingGame::Buy(const std::string& product) {
    AskToPay(product);
    if (PaymentProvider::Instance().CurrentQuestion())
        Pay();
}

bool LivingGame::IsInMachine() {
    return MachineController::Instance().IsPlaying();
}

bool LivingGame::IsAsked() const {
    return !heard->events.empty() && heard->events.back().ShowUi == UserDataServerEvent::ShowUI::Ask;
}

std::uint64_t LivingGame::Credits() {
    return CreditsManager::Instance().Credits();
}

std::string LivingGame::Id() {
    return UserBasicData::Instance().UDID;
}

KilledGame::KilledGame() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "now/server");
    StartServer();
}

void KilledGame::StartServer(const std::string& content) {
    server = nullptr;
    server = std::make_unique<TestServer>(folder + "now/server", content);
    address = server->Address();
}

Json KilledGame::ReadServerFile(const std::string& name) const {
    return Json::parse(*engine::ReadFile(folder + "now/server/" + name));
}

void KilledGame::WriteServerFile(const std::string& name, const Json& json) const {
    engine::ReplaceFile(folder + "now/server/" + name, json.dump());
}

std::string KilledGame::LoseReplies(std::mt19937& chance, std::initializer_list<const char*> routes) {
    Json settings = Json::object();
    for (const char* route : routes) {
        if (chance() % 3 == 0)
            settings["routes"][route] = chance() % 2 == 0 ? Json{{"status", 500}, {"times", 1}}
                                                          : Json{{"damaged", true}, {"times", 1}};
    }
    return settings.dump();
}

std::unique_ptr<LivingGame> KilledGame::Start(const std::string& place) {
    return std::make_unique<LivingGame>(
        folder + "now/" + place, device.empty() ? place : device, address, changeContent);
}

std::string KilledGame::Begin(const std::string& place, float level, std::uint64_t credits, bool isAnn) {
    const auto game = Start(place);
    UserBasicData::Instance().SetUserLevelData({level, 0}, /*save=*/true);
    if (isAnn)
        game->LogIn();
    game->Save(credits);
    return game->Id();
}

bool KilledGame::Play(const Deed& play, int change, const Deed& prepare) {
    TestGame(); // ends what the last game has left, whose threads would not be in the other process
    WaitForSleepingThreads();
    const pid_t player = fork();
    if (player == 0) {
        try {
            if (isKilledWhileStarting)
                DieAtChange(change);
            const auto game = Start();
            prepare(*game);
            if (!isKilledWhileStarting)
                DieAtChange(change);
            play(*game);
            _exit(0);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            _exit(1);
        }
    }
    int status = 0;
    waitpid(player, &status, 0);
    const bool isKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
    EXPECT_TRUE(isKilled || status == 0) << "status " << status;
    return !isKilled;
}

void KilledGame::KillEverywhere(const Deed& play, const std::function<void()>& check) {
    KillEverywhere(play, check, TimesOr("KILLS_IN_A_ROW", 0));
}

void KilledGame::KillEverywhere(const Deed& play, const std::function<void()>& check, int kills) {
    const std::string before = folder + std::to_string(kills);
    const int step = kills > 0 ? 1 : 8; // tools/kills leaves none out
    CopyFolder(folder + "now", before);
    bool isOver = false;
    for (int change = 1; !isOver && !HasFailure(); change += step) {
        SCOPED_TRACE("killed at change " + std::to_string(change));
        CopyFolder(before, folder + "now");
        isOver = Play(play, change);
        if (!isOver && kills > 1)
            KillEverywhere(play, check, kills - 1);
        else
            check();
    }
}
