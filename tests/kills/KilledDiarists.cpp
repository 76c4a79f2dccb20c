#include "tests/kills/KilledDiarists.h"

#include "machine/MachineController.h"
#include "progress/rules/UserLevelSystem.h"
#include "sdk/PaymentProvider.h"
#include "store/rules/StoreManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <fstream>

ActivityData KilledDiarists::OpenForever(int id, ActivityType type, const char* bundle) {
    ActivityData row;
    row.ID = id;
    row.Type = type;
    row.BundleName = bundle;
    row.StartDate = 1;
    row.EndDate = 4'000'000'000;
    return row;
}

std::unique_ptr<LivingGame> KilledDiarists::BeginAmong(const std::vector<ActivityData>& rows) {
    events.emplace(rows);
    StartServer(events->name);
    Control(Clock());
    auto game = Start();
    machineName = "M1";
    UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(machineName, machineName);
    UserDeviceLocalData::Instance().BetNumber = kBet;
    UserDeviceLocalData::Instance().Save();
    game->Save(kCredits);
    expected = Gains::OfPlayer();
    return game;
}

void KilledDiarists::PlayUntilKilled(int change, const std::function<void(LivingGame&)>& act) {
    const auto play = [&](LivingGame& game) {
        const int changes = std::exchange(changesLeft, 0);
        Follow(game);
        Enter(game);
        changesLeft = changes;
        while (true) {
            act(game);
            PlayToEnd(game);
        }
    };
    Play(play, change);
}

std::unique_ptr<LivingGame> KilledDiarists::ComeBack() {
    std::ifstream(folder + "now/passed") >> passed;
    auto game = Start();
    Follow(*game);
    if (!UserMachineData::Instance().OpenRounds->empty())
        PlayToEnd(*game);
    return game;
}

void KilledDiarists::SpinPastWindows(LivingGame& game) const {
    const MachineController& machine = MachineController::Instance();
    PlayUntil(game, [] { return !ScenesController::Instance().IsAsyncLoading(); });
    if (!machine.IsPlaying()) // the back key has led to the lobby
        Enter(game);
    PlayUntil(game, [&machine] {
        if (WindowManager::Instance().IsThereOpeningWindow())
            WindowManager::Instance().ClearAllWindows();
        MachineController::Instance().SpinButtonDown();
        return machine.State == MachineState::Spinning;
    });
}

std::int64_t KilledDiarists::Rounds() {
    return static_cast<std::int64_t>(UserBasicData::Instance().BetsPlayed.Get()) / kBet;
}

void KilledDiarists::NearLevel() {
    const UserLevelSystem& levels = UserLevelSystem::Instance();
    const auto need = static_cast<float>(levels.NextUserLevelConfigData().RequiredXP);
    UserBasicData::Instance().SetUserLevelData({static_cast<float>(levels.Level()), need}, /*save=*/true);
}

std::string KilledDiarists::Clock() const {
    return R"({"clock": )" + std::to_string(start + passed + 60 - std::time(nullptr)) + "}";
}

void KilledDiarists::PassTime(LivingGame& game, std::int64_t seconds) {
    passed += seconds;
    std::ofstream(folder + "now/passed") << passed;
    Control(Clock());
    game.world.clock.SetUtc(game.world.clock.Utc() + 1000 * seconds);
    game.Settle();
}

void KilledDiarists::Write(const std::string& line) const {
    std::ofstream(folder + "now/books", std::ios::app) << line << '\n';
}

void KilledDiarists::Pay(LivingGame& game, const std::string& product) {
    StoreManager::Instance().InitiatePurchase(product);
    game.Settle();
    if (PaymentProvider::Instance().CurrentQuestion())
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
    game.Settle();
}
