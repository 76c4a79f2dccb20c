/*
 * Runs one strategy at a time, a series of waves that each lead the player's credits towards a
 * target ratio within a number of spins. A purchase, or enough credits and spins, goes through
 * TryStart to LoadStrategy, which draws the waves, and StartNextTrend, which enters the first.
 * UpdateData then books bets and wins, and UpdateRTPMode moves on at the target or the spin limit
 * and picks the mode. SaveData stores the progress for Load to resume. Wins and bets not covered
 * by purchased luck add up until TakeFutureWin settles them.
 */
#include "core/features/AdrenergicRTPCtrlMgr.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/MachineConfig.h"
#include "framework/LogUtility.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/LCG.h"
#include "utility/RandomUtility.h"

#include <charconv>

using enum AdrenergicStrategyCategory;

namespace {

constexpr float kPriceForGods = 40; // dollars, above which purchases have strategies of their own
constexpr double kIdealReturn = 0.92;

const AdrenergicConfig& Config() {
    return CoreConfig::Instance().AdrenergicConfig();
}

UserBasicData& User() {
    return UserBasicData::Instance();
}

int& Save(const std::string& key) {
    return (*User().AdrenergicSaves)[key];
}

// Sums of credits need 64 bits. The higher ones have a key of their own.
std::int64_t GetSum(const std::string& key) {
    // The lower half goes through an unsigned type because it may be negative as an int:
    // 3,000,000,000 is stored as -1,294,967,296 with a high part of 0, and sign extension would
    // overwrite the upper bits.
    return std::int64_t{Save(key + "high")} << 32 | static_cast<std::uint32_t>(Save(key));
}

void AddToSum(const std::string& key, std::int64_t amount) {
    const std::int64_t sum = GetSum(key) + amount;
    Save(key) = static_cast<int>(sum); // the lower bits
    Save(key + "high") = static_cast<int>(sum >> 32);
}

bool IsAfterPurchase(AdrenergicStrategyCategory category) {
    return category == PostPay || category == PayForGod;
}

int RollWithin(IRandomGenerator& roller, const std::vector<int>& window) {
    return RandomUtility::RollInt(roller, window[0], window[1] + 1);
}

// A round that was cut off begins anew, with the same strategy.
std::uint32_t ChooseSeed() {
    const MachineConfig* machine = RTPCtrlManager::Instance().OpenMachine();
    return machine ? ~UserMachineData::Instance().MachineSeed(machine->Name)
                   : static_cast<std::uint32_t>(RandomUtility::SharedGenerator().NextInt());
}

// So many of a hundred players, always the same ones: the server numbers them. Those that it doesn't know yet
// are chosen too.
bool CheckSample(int ratio) {
    const std::string& id = User().UDID;
    int lastDigits = 0;
    // An id that ends in 07 gives 7 and is chosen from a ratio of 8 upwards. Where nothing can be
    // read, lastDigits stays 0, so any ratio above 0 includes the player.
    std::from_chars(
        id.data() + std::max<std::ptrdiff_t>(std::ssize(id) - 2, 0), id.data() + id.size(), lastDigits);
    return lastDigits < ratio;
}

} // namespace

float AdrenergicData::GetCurCreditRatio() const {
    // Whole-number division cuts off fractions of a percent: 1000 credits at the start, 300 bet
    // and 50 won give 100 - 25 = 75.
    return initialCredits == 0 ? 0 : static_cast<float>(100 + (win - bet) * 100 / initialCredits);
}

// --- how a strategy begins

struct AdrenergicRTPCtrlMgr::Occasion {
    AdrenergicStrategyCategory category;
    std::string name, check; // for analytics
    int digit;               // its place in the sample id
    int ratio;               // of the players, in percent
};

// Tells whether a strategy is running afterwards, which can also be an earlier one that the
// purchase left in place because the player is outside the sample.
bool AdrenergicRTPCtrlMgr::TriggerPostPayStrategy(std::int64_t buyLuckyCount) {
    if (!Config().SystemOpen)
        return false;
    if (Config().PostPayStrategyOpen) {
        const int ratio = Config().PostPayStrategySampleRatio;
        const AdrenergicStrategyCategory category = LastPayMount > kPriceForGods ? PayForGod : PostPay;
        LogUtility::Log("trends: the player has bought credits for $", LastPayMount);
        TryStart({category, "PostPay", "CheckPostPayStrategy", 100, ratio}, LastPayCredit, buyLuckyCount);
        User().Save();
    }
    return GetCurWave() > 0;
}

bool AdrenergicRTPCtrlMgr::TryTriggerTikTokRegularStrategy() {
    const AdrenergicConfig& config = Config();
    const int ratio = config.TikTokRegularStrategySampleRatio;
    return config.TikTokRegularStrategyOpen &&
        TryTriggerForCredits(
               {TikTokRegular, "TikTokRegular", "CheckTiktokRegularStrategy", 1, ratio},
               config.TikTokRegularCreditsThreshhold,
               config.TikTokRegularSpinCountThreshhold,
               AdrenergicConfig::Save_TikTokRegular_Startspincount);
}

bool AdrenergicRTPCtrlMgr::TryTriggerNoPayToDieStrategy() {
    const AdrenergicConfig& config = Config();
    const int ratio = config.NoPayToDieStrategySampleRatio;
    return config.NoPayToDieStrategyOpen && User().TotalPayAmount <= 0 &&
        TryTriggerForCredits(
               {NoPayToDie, "NoPayToDie", "CheckNoPayToDieStrategy", 10, ratio},
               config.NoPayToDieCreditsOpenThreshhold,
               config.NoPayToDieTotalSpinCountOpenThreshhold,
               AdrenergicConfig::Save_Nopaytodie_Startspincount);
}

bool AdrenergicRTPCtrlMgr::TryTriggerForCredits(
    const Occasion& occasion, int credits, int spins, const char* startSpinCount) {
    const int spinCount = UserMachineData::Instance().TotalSpinCount;
    int& start = Save(startSpinCount);
    // Nothing starts while a strategy runs or its wins still wait for TakeFutureWin. The spins
    // must exceed the limit: with 50 and a start of 100, spin 150 is too early and 151 will do.
    if (GetCurWave() > 0 || GetSum(AdrenergicConfig::Save_FutureWin) > 0 ||
        User().Credits() < static_cast<std::uint64_t>(credits) || spinCount - start <= spins)
        return false;
    LogUtility::Log("trends: the player has ", User().Credits(), " credits after ", spinCount, " spins");
    // Set before the attempt, so a player outside the sample also waits for another full run of
    // spins before the next one.
    start = spinCount;
    return TryStart(occasion, static_cast<std::int64_t>(User().Credits()));
}

bool AdrenergicRTPCtrlMgr::TryStart(
    const Occasion& occasion, std::int64_t credits, std::int64_t buyLuckyCount) {
    const auto record = [this](const std::string& text) {
        LogUtility::Log("trends: ", text);
        AdrenergicRecord.Raise(text);
    };
    record(occasion.check);
    const bool isChosen = CheckSample(occasion.ratio);
    if (isChosen) {
        if (GetCurWave() > 0)
            LogUtility::Log("trends: ", _curStrategyId, " gives way to the next strategy");
        // Must come before LoadStrategy, which appends its waves to the list. The old strategy is
        // gone even if no new one can be loaded.
        StopAdrenalin();
        if (credits > 0 && LoadStrategy(occasion.category, -1, ChooseSeed())) {
            _data.initialCredits = credits;
            if (IsAfterPurchase(occasion.category))
                AddLuckOfPurchase(buyLuckyCount);
            StartNextTrend("the strategy begins");
        }
    } else if (IsAfterPurchase(occasion.category) && _curStrategyId == 0) {
        _curStrategyId = -1;
    }
    const bool hasBegun = isChosen && GetCurWave() > 0;
    int& sampleId = Save(AdrenergicConfig::Save_SampleId);
    // Replaces one decimal digit and keeps the others: 1 for begun, 2 for not. With 211, a digit
    // of 10 and no start, (2 - 1) * 10 is added, which gives 221.
    sampleId += ((hasBegun ? 1 : 2) - sampleId / occasion.digit % 10) * occasion.digit;
    record(occasion.name + (hasBegun ? "SampleHit" : isChosen ? "SampleHitError" : "SampleMiss"));
    return hasBegun;
}

bool AdrenergicRTPCtrlMgr::LoadStrategy(
    AdrenergicStrategyCategory category, int defaultIndex, std::uint32_t seed) {
    const std::vector<AdrenergicConfig::Trend>& strategys = Config().Strategys(category);
    const int count = static_cast<int>(strategys.size());
    if (count == 0)
        return false;
    LCG roller(seed);
    _seed = seed;
    // Rolled even when defaultIndex replaces the result: the roll moves the generator on, and the
    // waves below come out the same on Load only if the draws before them are the same.
    _curStrategyIndex = RandomUtility::RollInt(roller, count);
    if (defaultIndex >= 0 && defaultIndex < count)
        _curStrategyIndex = defaultIndex;
    _curOperatingCategory = category;
    for (const AdrenergicTrendsData& wave : strategys[_curStrategyIndex]) {
        _curStrategyId = wave.Id;
        _data.trendTargets.push_back(
            {.spinTimes = RollWithin(roller, wave.SpinCountWindow),
             .creditsRatio = static_cast<float>(RollWithin(roller, wave.CredtisRatioWindow)),
             .slope = wave.AdrenergicTrendSlope,
             .expectTrend = wave.RTPTrend,
             .expectRTPMode = wave.CoreLuckyMode});
    }
    return true;
}

// The first purchases bring more luck, and the strategy ends only where the player can have won it.
void AdrenergicRTPCtrlMgr::AddLuckOfPurchase(std::int64_t buyLuckyCount) {
    const AdrenergicConfig& config = Config();
    const float factors[] = {
        config.FirstPayLuckyPlusRatio1, config.FirstPayLuckyPlusRatio2, config.FirstPayLuckyPlusRatio3};
    int& payCount = Save(AdrenergicConfig::Save_TriggerPostPayStrategyCount);
    std::int64_t lucky = buyLuckyCount;
    // Only the surplus is added here: with 500 bought and a factor of 2, lucky becomes 1000 and
    // 500 are added. From the fourth counted purchase on there is no factor.
    if (payCount < std::ssize(factors)) {
        lucky = static_cast<std::int64_t>(static_cast<float>(lucky) * factors[payCount]);
        RTPCtrlManager::Instance().AddLucky(lucky - buyLuckyCount, /*save=*/false);
    }
    ++payCount;
    // A lucky value of 1000 on 1000 initial credits asks for 1000 * 30 / 1000 + 100 = 130 percent.
    // The last wave is raised to that but never lowered.
    const float ratio = static_cast<float>(lucky) * 30 / static_cast<float>(_data.initialCredits) + 100;
    float& last = _data.trendTargets.back().creditsRatio;
    last = std::max(last, ratio);
}

// --- how it goes on

// Of the waves only the current one and the end are known. The others are drawn again, from the same seed:
// nobody gets a better one by starting the game anew.
void AdrenergicRTPCtrlMgr::Load() {
    // A copy, because StopAdrenalin clears the saves before they are read.
    const std::map<std::string, std::int64_t> saves = User().AdrenergicRunningSaves;
    StopAdrenalin();
    const auto value = [&](const char* key) {
        const auto found = saves.find(key);
        return found == saves.end() ? -1 : found->second;
    };
    const std::int64_t category = value("curOperatingCategory"), wave = value("nxtWaves");
    // The category must be in range before it is cast, and the waves can be counted only after
    // LoadStrategy has filled them. A missing key reads as -1, which fails the checks on credits,
    // category and wave, while a missing index leaves the choice to the seed.
    if (value("initialCredits") <= 0 || category < 0 || category >= static_cast<int>(Count) || wave < 1 ||
        !LoadStrategy(
            static_cast<AdrenergicStrategyCategory>(category),
            static_cast<int>(value("curStrategyIndex")),
            static_cast<std::uint32_t>(value("seed"))) ||
        wave > std::ssize(_data.trendTargets)) {
        StopAdrenalin();
        return;
    }
    _data.initialCredits = value("initialCredits");
    _data.win = value("win");
    _data.bet = value("bet");
    _data.spinTimesInCurTrend = static_cast<int>(value("spinTimesInCurTrend"));
    _data.nxtWaves = static_cast<int>(wave);
    // Waves count from 1, the list from 0. The stored values replace the drawn ones, and the final
    // ratio must be restored too because AddLuckOfPurchase may have raised it.
    AdrenergicTrendTargetData& target = _data.trendTargets[wave - 1];
    target.creditsRatio = static_cast<float>(value("curTargetCreditsRatio"));
    target.spinTimes = static_cast<int>(value("curTargetSpinTimes"));
    _data.trendTargets.back().creditsRatio = static_cast<float>(value("finalTargetRatio"));
    ChooseTrend();
    // StopAdrenalin has emptied the saves, so they are written anew.
    SaveData();
}

// Needs a current wave. Ratios lose their fraction here: 115.7 comes back as 115.
void AdrenergicRTPCtrlMgr::SaveData() {
    const AdrenergicTrendTargetData& target = _data.CurTarget();
    User().AdrenergicRunningSaves = {
        {"initialCredits", _data.initialCredits},
        {"win", _data.win},
        {"bet", _data.bet},
        {"spinTimesInCurTrend", _data.spinTimesInCurTrend},
        {"nxtWaves", _data.nxtWaves},
        {"curStrategyIndex", _curStrategyIndex},
        {"seed", _seed},
        {"curOperatingCategory", static_cast<int>(_curOperatingCategory)},
        {"finalTargetRatio", static_cast<std::int64_t>(_data.trendTargets.back().creditsRatio)},
        {"curTargetCreditsRatio", static_cast<std::int64_t>(target.creditsRatio)},
        {"curTargetSpinTimes", target.spinTimes}};
}

void AdrenergicRTPCtrlMgr::StopAdrenalin() {
    _data = {};
    _curStrategyId = 0;
    User().AdrenergicRunningSaves->clear();
}

void AdrenergicRTPCtrlMgr::StartNextTrend(const char* reason) {
    const int ratio = static_cast<int>(_data.GetCurCreditRatio());
    if (_data.nxtWaves == std::ssize(_data.trendTargets)) {
        LogUtility::Log("trends: ", _curStrategyId, " is over at ", ratio, " percent: ", reason);
        StopAdrenalin();
        return;
    }
    ++_data.nxtWaves;
    // The spins start over with each wave, but win and bet do not: the ratio is measured from the
    // start of the strategy.
    _data.spinTimesInCurTrend = 0;
    ChooseTrend();
    SaveData();
    const AdrenergicTrendTargetData& target = _data.CurTarget();
    LogUtility::Log(
        "trends: ",
        _curStrategyId,
        " leads from ",
        ratio,
        " to ",
        static_cast<int>(target.creditsRatio),
        " percent within ",
        target.spinTimes,
        " spins: ",
        reason);
}

void AdrenergicRTPCtrlMgr::ChooseTrend() {
    const AdrenergicTrendTargetData& target = _data.CurTarget();
    _data.trend = target.expectTrend;
    // Count leaves the direction to the player's standing: at 100 percent a target of 120 means
    // Long and one of 80 or 100 means Short.
    if (_data.trend == RTPTrend::Count)
        _data.trend = _data.GetCurCreditRatio() >= target.creditsRatio ? RTPTrend::Short : RTPTrend::Long;
}

// --- what return-to-player control asks and tells

// Machines that draw each symbol by itself have no tables for all modes.
bool AdrenergicRTPCtrlMgr::IfSystemOperating() const {
    const MachineConfig* machine = RTPCtrlManager::Instance().OpenMachine();
    return GetCurWave() > 0 && Config().SystemOpen && machine &&
        !machine->BasicConfig.IsMultiLineSymbolProb() &&
        !machine->BasicConfig.IsMultiLineReelSymbolListProb();
}

CoreLuckyMode AdrenergicRTPCtrlMgr::UpdateRTPMode(IRandomGenerator& roller) {
    if (!IfSystemOperating())
        return CoreLuckyMode::Count;
    const float ratio = _data.GetCurCreditRatio(), target = _data.CurTarget().creditsRatio;
    const bool hasReached = (_data.trend == RTPTrend::Long && ratio >= target) ||
        (_data.trend == RTPTrend::Short && ratio <= target);
    if (hasReached)
        StartNextTrend("the player has come to where the last wave led");
    else if (_data.spinTimesInCurTrend >= _data.CurTarget().spinTimes)
        StartNextTrend("the last wave has had all its spins");
    return GetCurWave() > 0 ? SelectRTPMode(roller) : CoreLuckyMode::Count;
}

CoreLuckyMode AdrenergicRTPCtrlMgr::SelectRTPMode(IRandomGenerator& roller) const {
    using enum CoreLuckyMode;
    const AdrenergicTrendTargetData& target = _data.CurTarget();
    if (_data.trend == RTPTrend::Fluctuation)
        return Normal;
    // A wave's own mode counts only if the wave also names its trend. Where ChooseTrend had to
    // decide, the slope picks the mode.
    if (target.expectTrend == _data.trend && target.expectRTPMode != CoreLuckyMode::Count)
        return target.expectRTPMode;
    const float gap = target.creditsRatio - _data.GetCurCreditRatio();
    const int draw = RandomUtility::RollInt(roller, 102);
    const bool isUp = _data.trend == RTPTrend::Long;
    switch (target.slope) {
    case AdrenergicTrendSlope::Faster:
        return isUp ? Lucky_NormalWithMuchHigherBigWins : Unlucky_NormalWithoutWins;
    case AdrenergicTrendSlope::Quick:
        if (!isUp)
            return Unlucky_NormalWithoutBigWins;
        return gap >= 70 ? Lucky_NormalWithMuchHigherBigWins : Lucky_NormalWithSlightlyHigherBigWins;
    case AdrenergicTrendSlope::Normal:
        break;
    }
    // A ratio of 50 takes the draws 0 to 50, which are 51 of the 102 and so one half.
    if (!isUp)
        return draw <= Config().UnluckyModeRatioInShortNormal ? Normal : Unlucky_NormalWithoutBigWins;
    // The farther the target, the more often the slight mode: a gap of 60 gives it draws 0 to 50,
    // one half, while a gap of 10 gives it 0 to 20, about a fifth.
    const int slight = gap > 50 ? 50 : gap > 30 ? 30 : 20;
    return draw > slight ? LongLucky : Lucky_NormalWithSlightlyHigherBigWins;
}

// Takes a bet as a negative change and a win as zero or more; only bets count as spins. True means
// that the change was booked to a strategy.
bool AdrenergicRTPCtrlMgr::UpdateData(std::int64_t changeValue) {
    if (!Config().SystemOpen)
        return false;
    TryTriggerTikTokRegularStrategy();
    TryTriggerNoPayToDieStrategy();
    if (!IfSystemOperating())
        return false;
    // What a purchase has brought as luck is the player's to win. All else is charged to the pools later.
    const bool isPaidFor = IsAfterPurchase(_curOperatingCategory) && User().LuckyCount > 0;
    if (changeValue < 0) {
        _data.bet -= changeValue;
        ++_data.spinTimesInCurTrend;
        if (!isPaidFor)
            AddToSum(AdrenergicConfig::Save_FutureLose, -changeValue);
    } else {
        _data.win += changeValue;
        if (isPaidFor)
            RTPCtrlManager::Instance().ReduceLucky(changeValue, /*save=*/false);
        else
            AddToSum(AdrenergicConfig::Save_FutureWin, changeValue);
    }
    SaveData();
    return true;
}

// Settles both sums at once. With 1000 won and 500 bet, 500 * 0.92 = 460 is set off and 540 is
// returned; with 400 won the result is 0, and the sums are emptied all the same.
std::uint64_t AdrenergicRTPCtrlMgr::TakeFutureWin() {
    const std::int64_t win = GetSum(AdrenergicConfig::Save_FutureWin);
    if (win <= 0)
        return 0;
    const std::int64_t lose = GetSum(AdrenergicConfig::Save_FutureLose);
    AddToSum(AdrenergicConfig::Save_FutureWin, -win);
    AddToSum(AdrenergicConfig::Save_FutureLose, -lose);
    const std::int64_t charged =
        std::max<std::int64_t>(win - static_cast<std::int64_t>(static_cast<double>(lose) * kIdealReturn), 0);
    LogUtility::Log(
        "trends: the pools are charged with ", charged, " credits that were won under strategies");
    return static_cast<std::uint64_t>(charged);
}

// Digit by digit: ones for TikTokRegular, tens for NoPayToDie, hundreds for purchases. In 210 a
// purchase started nothing, NoPayToDie began and TikTokRegular has not been tried.
int AdrenergicRTPCtrlMgr::SampleId() const {
    return Save(AdrenergicConfig::Save_SampleId);
}
