/*
 * Drives a guest through buying and spinning, and works out from the server's payments what the
 * account must have gained. NotePurchases appends the credits of each announced purchase to
 * now/shown, a file that outlasts the running game; Paid joins those lines with the rows that
 * Payments finds for purchases.json. Gained is the player's state less the baseline in expected,
 * and CompareWith sets the two against each other. So expected has to be taken before the first
 * purchase, and NotePurchases has to be called in a started game before its purchases are
 * announced.
 */
#include "tests/kills/KilledCustomers.h"

#include "assets/AssetManager.h"
#include "config/IAPCatalogConfig.h"
#include "config/NumericalInflationController.h"
#include "machine/MachineController.h"
#include "store/rules/DiceManager.h"
#include "store/rules/StoreManager.h"
#include "store/rules/StoreStampManager.h"
#include "tests/machine/BonusHands.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <fstream>

using engine::Json;

Gains Gains::OfPlayer() {
    const UserBasicData& player = UserBasicData::Instance();
    std::int64_t stamps = 0;
    // The worth of the stamps is summed, not their number; an empty book gives 0.
    for (const auto& [slot, worth] : player.StoreStampRewards.Get())
        stamps += static_cast<std::int64_t>(worth);
    return {
        static_cast<std::int64_t>(player.Credits()),
        player.VIPPoint(),
        player.BuyNumber,
        stamps,
        player.TotalPayAmount};
}

// With sign -1 it subtracts. Returning the object itself lets Gained chain it onto a fresh
// snapshot.
Gains& Gains::Add(const Gains& other, int sign) {
    credits += sign * other.credits;
    vipPoints += sign * other.vipPoints;
    payments += sign * other.payments;
    stamps += sign * other.stamps;
    dollars += sign * other.dollars;
    return *this;
}

KilledCustomers::KilledCustomers() {
    isKilledWhileStarting = false;
    ann = Begin("phone", 100, kAnn, /*isAnn=*/true);
    guest = Begin("tablet", 100, kGuest, /*isAnn=*/false);
    const auto game = Start();
    UserBasicData::Instance().SetVIPPoint(10'000'000, /*save=*/true); // the highest level, for good
    LearnRules();
    // Taken after the VIP points are set, or those 10,000,000 would count as gained.
    expected = Gains::OfPlayer();
}

void KilledCustomers::LearnRules() const {
    UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(machineName, machineName);
    UserDeviceLocalData::Instance().Save();
}

void KilledCustomers::Enter(LivingGame& game) const {
    MachineController& machine = MachineController::Instance();
    machine.SetMachineName(machineName);
    ScenesController::Instance().EnterGameScene();
    game.PlayUntil([&] { return machine.IsPlaying(); });
}

void KilledCustomers::Spin(LivingGame& game) const {
    const MachineController& machine = MachineController::Instance();
    game.PlayUntil([] { return !ScenesController::Instance().IsAsyncLoading(); });
    if (!machine.IsPlaying()) // the back key has led to the lobby
        Enter(game);
    // Tries again on each step, since a window may cover the button or a press may have no effect.
    // It returns once the state is Spinning, not when the round is over; PlayToEnd waits for that.
    game.PlayUntil([&machine] {
        if (WindowManager::Instance().IsThereOpeningWindow())
            WindowManager::Instance().ClearAllWindows();
        MachineController::Instance().SpinButtonDown();
        return machine.State == MachineState::Spinning;
    });
}

void KilledCustomers::PlayToEnd(LivingGame& game) const {
    if (!MachineController::Instance().IsPlaying()) // it was killed there twice
        Enter(game);
    BonusHands hands;
    game.PlayUntil([&] {
        const Json state = Json::parse(game.world.status.ToJson());
        if ((state.contains("tips") && !state["tips"].empty()) ||
            state.value("window", "").starts_with("Club"))
            game.world.input.Back(); // what thanks for the purchase covers a bonus game
        hands.Play(game.world);
        // The saved data must hold no open round and the machine must be idle as well; either
        // alone does not end the wait.
        return UserMachineData::Instance().OpenRounds->empty() &&
            MachineController::Instance().State == MachineState::Idle;
    });
}

void KilledCustomers::WaitForDeliveries(LivingGame& game) {
    // Leaves and returns at most ten times, and stops early once VerityIAPDic is empty. If
    // something is left after that, the expectation below records a failure but the caller goes
    // on.
    for (int i = 0; i < 10 && !UserDeviceLocalData::Instance().VerityIAPDic->empty(); ++i) {
        game.LeaveAndComeBack();
        game.Settle();
    }
    EXPECT_TRUE(UserDeviceLocalData::Instance().VerityIAPDic->empty());
}

void KilledCustomers::NotePurchases(LivingGame& game) const {
    auto& note = StoreManager::Instance().NotePurchaseEvent;
    note.RemoveAll(&*game.heard); // events have to be asked first, also new ones
    note.Add(&*game.heard, [this](IAPData& purchase) {
        std::uint64_t credits = 0;
        const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        // The last token found wins, since a missing one keeps the value so far: Credits 500 and
        // WheelCredits 800 give 800, and no token at all gives 0.
        for (const char* token :
             {"Credits", "PiggyBankCoins", "ReviveCredits", "WheelCredits", "ChargeCredits", "PropCredits"})
            credits = FindNumber(purchase, token).value_or(credits);
        // A dice result replaces whatever the tokens gave.
        if (const auto roll = DiceManager::ResultOf(purchase))
            credits = roll->Credits + DiceManager::ExtraCredits(row);
        // The temporary stream is closed at the end of this statement, so the line has left the
        // process before the handler returns and a later kill does not take it back.
        std::ofstream(folder + "now/shown", std::ios::app) << purchase.PurchaseKey << ' ' << credits << '\n';
    });
}

std::vector<KilledCustomers::PaidProduct> KilledCustomers::Payments() const {
    std::vector<PaidProduct> payments;
    const Json customers = ReadServerFile("purchases.json");
    for (const auto& [key, payment] : customers.at("tablet").at("Payments").items()) {
        // In both states the store has taken the money; payments in other states bring nothing and
        // are left out.
        if (payment["State"] != "Paid" && payment["State"] != "Closed")
            continue;
        const auto& catalogue = IAPCatalogConfig::Instance().ListSheet();
        const auto row =
            std::ranges::find(catalogue, payment["Product"].get<std::string>(), &IAPCatalogData::GPStoreID);
        // PaidProduct holds a reference to the row, not a copy, so it must not outlive the sheet.
        payments.push_back({key, *row, payment["State"] == "Closed"});
    }
    return payments;
}

Gains KilledCustomers::Paid(bool isWaitingToo) const {
    std::map<std::string, std::int64_t> shown;
    std::ifstream lines(folder + "now/shown");
    std::string key;
    // A key may stand in several lines and the last one counts: 500 followed by 800 gives 800.
    for (std::int64_t credits = 0; lines >> key >> credits;)
        shown[key] = credits;
    const auto stamps = AssetManager::Instance().LoadExcelAsset<StoreStampProductSheet>(
        GameConfig::SubDir, GameConfig::ExcelName, StoreStampManager::Name);
    Gains gains;
    for (const auto& [key, row, isClosed] : Payments()) {
        if (!isClosed && !isWaitingToo)
            continue;
        const auto stamp =
            std::ranges::find(stamps->DataArray, std::stoi(row.ID), &StoreStampProductData::ProductId);
        // Products without a stamp row add 0. For the others the rewards are inflated first and
        // then truncated to whole credits.
        const Decimal worth = stamp == stamps->DataArray.end() ? 0 : stamp->Rewards;
        // shown.at throws if a payment that counts was not announced, so deliveries have to be
        // waited for before waiting payments are included.
        gains.Add(
            {shown.at(key),
             IAPCatalogConfig::GetVIPPoint(row),
             1,
             NumericalInflationController::Instance()
                 .InflateCredits(InflatioType::IAP, worth)
                 .Truncate<std::int64_t>(),
             row.Price});
    }
    return gains;
}

Gains KilledCustomers::Gained() const {
    return Gains::OfPlayer().Add(expected, -1);
}

std::int64_t KilledCustomers::CompareWith(const Gains& paid, std::int64_t earned) const {
    const Gains gained = Gained();
    EXPECT_EQ(gained.payments, paid.payments);
    EXPECT_NEAR(gained.dollars, paid.dollars, 0.1);
    // Counted in quarters so that stamps turned into credits cancel out without rounding. Stamps
    // worth 400 that were paid for and are still in the book give 0 + 400 - 400 = 0; once turned
    // into 100 credits they give 4 * 100 + 0 - 400 = 0.
    return 4 * (gained.credits - earned - paid.credits) + gained.stamps - paid.stamps;
}
