/*
 * Decides how generous the next spin is, from what the player has bet and won so far. Records are
 * kept for each bet and pool cell in the user data. Before a spin CalculateLuckyMode walks the
 * cells from a root to a mode, creating the records it passes; afterwards OnCreditsChange adds the
 * bet and the win to the records that exist. The amount of long luck chooses between two trees of
 * cells, normal and lucky. The getters at the end translate _mode into reels, rates and weights,
 * so they have to be asked after the mode has been calculated.
 */
#include "core/features/RTPCtrlManager.h"

#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/SmallGameConfigs.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "tables/IAPCatalogData.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

#include <limits>

namespace {

using enum CoreLuckyMode;

constexpr std::int64_t kMostLucky = std::numeric_limits<std::int64_t>::max();

UserBasicData& User() {
    return UserBasicData::Instance();
}

const LuckyConfig& Settings() {
    return CoreConfig::Instance().LuckyConfig();
}

bool Contains(std::span<const int> ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

bool IsUnlucky(CoreLuckyMode mode) {
    // Relies on the order of the enum: the unlucky modes have to stay together, from Unlucky to
    // Unlucky_NormalWithoutWins.
    return mode >= Unlucky && mode <= Unlucky_NormalWithoutWins;
}

float RateOf(CoreLuckyMode mode, float normal, float lucky) {
    switch (mode) {
    case LongLucky:
        return lucky;
    case Unlucky_NormalWithoutBigWins:
    case Unlucky_NormalWithoutSmallWins:
        return normal * 0.5f;
    case Unlucky_NormalWithoutWins:
        return 0;
    // These keep the full normal rate, even Unlucky; the two modes above halve it, so that 0.2
    // becomes 0.1.
    case Normal:
    case Unlucky:
    case Lucky_NormalWithSlightlyHigherBigWins:
    case Lucky_NormalWithMuchHigherBigWins:
    case Count:
        break;
    }
    return normal;
}

} // namespace

// GetAllCellIds reads _pools, so that member has to be declared, and thus initialised, before the
// two lists. Each list begins with its root, which the other methods take by front().
RTPCtrlManager::RTPCtrlManager()
    : _pools(CoreConfig::Instance().RTPPoolConfig()),
      _normalRTPPoolIds(GetAllCellIds(Settings().NormalRTPPoolRootId)),
      _luckyRTPPoolIds(GetAllCellIds(Settings().LuckyRTPPoolRootId)),
      _idealRTP(Settings().IdealRTP) {}

void RTPCtrlManager::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &RTPCtrlManager::OnCreditsChange);
    events.AddListener(this, &RTPCtrlManager::OnCreditsLimbo);
    events.AddListener(this, &RTPCtrlManager::OnUserDataLoad);
    TransData();
}

template <class... Reasons>
void RTPCtrlManager::ChangeMode(CoreLuckyMode mode, const Reasons&... reasons) {
    if (std::exchange(_mode, mode) != mode)
        LogUtility::Log("spins are ", engine::NameOf(mode), ": ", reasons...);
}

void RTPCtrlManager::EnterNewMachine(const MachineConfig& machine) {
    // Only the address is kept, so the config has to live as long as the player is on the machine.
    _machine = &machine;
    ChangeMode(Normal, "the player comes to another machine");
}

std::vector<int> RTPCtrlManager::GetAllCellIds(int rootId) const {
    // The list is result and queue in one: cells found are appended and visited later. The loop
    // goes by index because push_back may move the elements, and the check for known ids makes it
    // end even if cells lead back to each other.
    std::vector<int> ids{rootId};
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const RTPPoolCell* cell = _pools.GetRTPPoolCellById(ids[i]);
        if (!cell) {
            LogUtility::LogError("RTPPoolInit has no cell ", ids[i]);
            continue;
        }
        for (const RTPPoolSubsection& section : cell->Subsections) {
            if (section.ResultType == RTPPoolResultType::RTPPool && !Contains(ids, section.Result))
                ids.push_back(section.Result);
        }
    }
    return ids;
}

// --- the mode of the next spin

CoreLuckyMode RTPCtrlManager::CalculateLuckyMode(std::uint64_t bet, IRandomGenerator& roller) {
    if (!_machine)
        return _mode = _fixedMode;
    AdrenergicRTPCtrlMgr& trends = AdrenergicRTPCtrlMgr::Instance();
    const CoreLuckyMode steered = trends.UpdateRTPMode(roller);
    // Count means that no strategy steers. Otherwise its mode is final, and neither the walk nor
    // the care of the records below takes place.
    if (steered != Count) {
        const AdrenergicData& trend = trends.GetCurData();
        ChangeMode(
            steered,
            "strategy ",
            trends.CurStrategyId(),
            " leads from ",
            trend.GetCurCreditRatio(),
            " to ",
            trend.CurTarget().creditsRatio,
            " percent");
        return _mode;
    }
    // Before the walk, so that the reduced counts already matter for this spin.
    TryWelfareClear();
    const std::span<const int> cells = CellIdsFor(bet);
    Walk(bet, cells);
    // Where the walk no longer comes by, the next count begins anew.
    for (const int id : cells) {
        // OnCreditsChange counts for every cell that has a record, so one left behind would go on
        // collecting spins of a path no longer taken. If the walk returns to the cell, it starts
        // from the cell's initial values.
        if (!Contains(_passedIds, id))
            (*User().RTPPool)[bet].erase(id);
    }
    TovrelEventManager::instance().Raise(RealRTPCalculateLuckyModeEvent());
    // Listeners compare the root's return with that of the spin before, so it is remembered only now.
    const int root = cells.front();
    if (IsBackToIdeal(bet, root)) {
        LogUtility::Log("bets of ", bet, " have come back to the ideal return: their count begins anew");
        ClearRTPData(bet, root, 0);
    } else if (HasEnoughSpins(bet, root)) {
        RTPData& data = GetRTPDataByBetAndId(bet, root);
        data.PreRTP = GetRealRTP(data);
    }
    return _mode;
}

// From the root to the mode that the counted returns lead to.
void RTPCtrlManager::Walk(std::uint64_t bet, std::span<const int> cells) {
    _passedIds.clear();
    int id = cells.front();
    // A cell that is unknown or already passed ends the walk, so a circle of cells leads to Normal
    // and not into an endless loop.
    while (const RTPPoolCell* cell = Contains(_passedIds, id) ? nullptr : _pools.GetRTPPoolCellById(id)) {
        _passedIds.push_back(id);
        RTPData& data = GetRTPDataByBetAndId(bet, id);
        // With too few spins the return says little, so the cell's default mode applies and the
        // cells below it get no record yet.
        if (data.SpinTimes < cell->PreSpinTimes) {
            ChangeMode(cell->DefaultMode, "cell ", id, " knows only ", data.SpinTimes, " spins at ", bet);
            return;
        }
        const float rtp = GetRealRTP(data);
        // The root keeps its old value, because IsBackToIdeal still has to compare it with the new
        // return after the walk.
        if (id != cells.front())
            data.PreRTP = rtp;
        const auto section = std::ranges::find_if(cell->Subsections, [rtp](const RTPPoolSubsection& range) {
            // The upper end is excluded and an RTPMax of 0 means no limit: a range from 0.5 to 1
            // takes 0.5 but not 1. Where ranges overlap, the first one wins.
            return rtp >= range.RTPMin && (range.RTPMax == 0 || rtp < range.RTPMax);
        });
        if (section == cell->Subsections.end())
            break;
        if (section->ResultType == RTPPoolResultType::LuckyMode) {
            ChangeMode(section->LuckyMode, "cell ", id, " has returned ", rtp, " of bets of ", bet);
            return;
        }
        id = section->Result;
    }
    ChangeMode(Normal, "the pools lead nowhere from cell ", id);
}

void RTPCtrlManager::TryWelfareClear() {
    const LuckyConfig& settings = Settings();
    // Help comes a limited number of times, and only to players who have reached the level and
    // hold no more than the credit limit.
    if (User().WelfareClearCount >= settings.WelfareClearCount ||
        User().UserLevel().Level < static_cast<float>(settings.WelfareClearLevelLimit) ||
        User().Credits() > settings.WelfareClearCreditsLimit)
        return;
    for (const std::uint64_t bet : settings.WelfareClearBets) {
        ClearRTPData(bet, _normalRTPPoolIds.front(), settings.WelfareClearLastPercent);
        ClearRTPData(bet, _luckyRTPPoolIds.front(), settings.WelfareClearLastPercent);
    }
    ++*User().WelfareClearCount;
    LogUtility::Log("little of what small bets have returned still counts: the player has become poor");
}

// --- what the player's records count

void RTPCtrlManager::OnCreditsChange(const CreditsChangeEvent& event) {
    const bool isBet = event.Source == CreditsChangeSource::Spin && event.ChangeValue < 0;
    const bool isWin = event.Source == CreditsChangeSource::Win && event.ChangeValue > 0;
    if (!_machine || (!isBet && !isWin))
        return;
    AdrenergicRTPCtrlMgr& trends = AdrenergicRTPCtrlMgr::Instance();
    // A change that the trends take for themselves must not count in the pools as well, nor use up
    // luck.
    if (trends.UpdateData(event.ChangeValue))
        return;
    const std::uint64_t bet = UserDeviceLocalData::Instance().BetNumber;
    std::map<int, RTPData>& records = (*User().RTPPool)[bet];
    // Asked once, before ReduceLucky lowers the luck, so that the whole win is treated by the same
    // rule.
    const bool isLucky = IsLuckyEnough(bet);
    for (const int id : CellIdsFor(bet)) {
        // Looked up without creating: a missing record means that the walk did not come by this
        // cell.
        const auto record = records.find(id);
        if (record == records.end())
            continue;
        RTPData& data = record->second;
        if (isBet) {
            data.Bet += static_cast<std::uint64_t>(-event.ChangeValue);
            ++data.SpinTimes;
        } else {
            data.Win += static_cast<std::uint64_t>(event.ChangeValue);
            if (!isLucky) // once: for the root, which comes first
                data.Win += trends.TakeFutureWin();
        }
    }
    // Luck is used up by wins, not by bets: a win of 500 takes 500 off.
    if (isWin && isLucky)
        ReduceLucky(event.ChangeValue, /*save=*/false);
}

void RTPCtrlManager::OnCreditsLimbo(const CreditsLimboEvent&) {
    ClearAllRTPCount(static_cast<std::uint64_t>(Settings().LastRTPPercent));
}

void RTPCtrlManager::OnUserDataLoad(const UserDataLoadEvent&) {
    TransData();
    AdrenergicRTPCtrlMgr::Instance().Load();
}

void RTPCtrlManager::TransData() {
    // The single counters are moved over only while there are no records at all, so a player who
    // already has some keeps them unchanged.
    if (!User().RTPPool->empty())
        return;
    for (const auto& [bet, spins] : *User().NormalSpinTimes) {
        // The record starts with the cell's initial bet and win, and the old sums are added on
        // top. They go to the normal root alone.
        RTPData& data = GetRTPDataByBetAndId(bet, _normalRTPPoolIds.front());
        data.SpinTimes += static_cast<int>(spins);
        data.Bet += (*User().NormalBets)[bet];
        data.Win += (*User().NormalWins)[bet];
    }
    User().NormalSpinTimes->clear();
    User().NormalBets->clear();
    User().NormalWins->clear();
}

std::span<const int> RTPCtrlManager::CellIdsFor(std::uint64_t bet) const {
    return IsLuckyEnough(bet) ? _luckyRTPPoolIds : _normalRTPPoolIds;
}

RTPData& RTPCtrlManager::GetRTPDataByBetAndId(std::uint64_t bet, int id) {
    const auto [record, isNew] = (*User().RTPPool)[bet].try_emplace(id);
    if (isNew)
        record->second = NewRTPData(id);
    return record->second;
}

RTPData RTPCtrlManager::NewRTPData(int id) const {
    const RTPPoolCell* cell = _pools.GetRTPPoolCellById(id);
    if (!cell)
        return {};
    RTPData data{cell->InitBet, cell->InitWin};
    // GetRealRTP would give 0 without bets, which would look like a player who has lost
    // everything; 1 stands for an even return.
    data.PreRTP = data.Bet == 0 ? 1 : GetRealRTP(data);
    return data;
}

void RTPCtrlManager::ClearRTPData(std::uint64_t bet, int id, std::uint64_t lastPercent) {
    RTPData& data = GetRTPDataByBetAndId(bet, id);
    if (lastPercent == 0) {
        data = NewRTPData(id);
        return;
    }
    // Dividing first keeps the product small but drops the remainder: 20 percent of 1250 become
    // 240, and sums below 100 become 0. The spins are multiplied first, in 64 bits, so half of 7
    // is 3.
    data.Bet = data.Bet / 100 * lastPercent;
    data.Win = data.Win / 100 * lastPercent;
    data.SpinTimes = static_cast<int>(data.SpinTimes * static_cast<std::int64_t>(lastPercent) / 100);
}

float RTPCtrlManager::GetRealRTP(const RTPData& data) {
    return data.Bet == 0 ? 0 : static_cast<float>(data.Win) / static_cast<float>(data.Bet);
}

bool RTPCtrlManager::HasEnoughSpins(std::uint64_t bet, int id) {
    const RTPPoolCell* cell = _pools.GetRTPPoolCellById(id);
    // False for an unknown cell as well, which is why IsBackToIdeal may use the cell's pointer
    // after this check.
    return cell && GetRTPDataByBetAndId(bet, id).SpinTimes >= cell->PreSpinTimes;
}

bool RTPCtrlManager::IsBackToIdeal(std::uint64_t bet, int rootId) {
    if (!HasEnoughSpins(bet, rootId))
        return false;
    const RTPPoolCell& cell = *_pools.GetRTPPoolCellById(rootId);
    const auto isIdeal = [&](float rtp) { return rtp >= cell.ResetRTPMin && rtp < cell.ResetRTPMax; };
    const RTPData& data = GetRTPDataByBetAndId(bet, rootId);
    // What counts is the step into the range: from 0.9 to 1, a return of 0.95 after 0.7 is back,
    // the same after 0.93 is not.
    return isIdeal(GetRealRTP(data)) && !isIdeal(data.PreRTP);
}

// --- long luck

void RTPCtrlManager::AddLucky(std::int64_t num, bool save) {
    std::int64_t& lucky = *User().LuckyCount;
    // The builtin stores the wrapped sum even when it overflows, so the value has to be replaced
    // by the largest one.
    if (__builtin_add_overflow(lucky, num, &lucky))
        lucky = kMostLucky;
    if (save)
        User().Save();
}

void RTPCtrlManager::ReduceLucky(std::int64_t num, bool save) {
    std::int64_t& lucky = *User().LuckyCount;
    lucky = std::max<std::int64_t>(lucky - num, 0);
    if (save)
        User().Save();
}

bool RTPCtrlManager::IsLuckyEnough(std::uint64_t bet) const {
    // A bet of 100 needs 1000 of luck. As luck runs down, high bets fall back to the normal pools
    // before low ones do.
    return User().LuckyCount >= static_cast<std::int64_t>(bet * 10);
}

std::int64_t RTPCtrlManager::LuckyOf(std::uint64_t credits, int factor) {
    std::int64_t lucky = 0;
    return __builtin_mul_overflow(credits, factor, &lucky) ? kMostLucky : lucky;
}

// More than a calculation: it also notes the price and the credits of the purchase for the trends.
// A LuckyTopLimit of 0 or less means no limit.
std::int64_t RTPCtrlManager::CaculateLongLuckyByReward(std::uint64_t reward, const IAPCatalogData& iap) {
    AdrenergicRTPCtrlMgr& trends = AdrenergicRTPCtrlMgr::Instance();
    trends.LastPayMount = iap.Price;
    trends.LastPayCredit = static_cast<std::int64_t>(reward);
    const std::int64_t lucky = LuckyOf(reward, iap.CreditsAddLongLucky);
    return iap.LuckyTopLimit > 0 ? std::min<std::int64_t>(lucky, iap.LuckyTopLimit) : lucky;
}

// --- forgiveness

void RTPCtrlManager::PaySuccess(const IAPCatalogData& data) {
    // A purchase forgives up to its ClearRtpCount; if that is negative, or PayCountPerDay is still
    // 0, the normal roots start over completely.
    if (User().PayCountPerDay() != 0 && data.ClearRtpCount >= 0)
        ClearRTPCountByAmount(data.ClearRtpCount);
    else
        ClearAllRTPCount(0);
}

void RTPCtrlManager::ClearAllRTPCount(std::uint64_t lastPercent) {
    if (!ShouldClearRTPCount(0))
        return;
    LogUtility::Log(
        "the player is forgiven ", -CalculateZ(0), " credits: ", lastPercent, " percent still count");
    // Only the normal root of each bet is touched. Records of deeper cells and of the lucky tree
    // stay as they are.
    for (const auto& [bet, records] : *User().RTPPool)
        ClearRTPData(bet, _normalRTPPoolIds.front(), lastPercent);
}

void RTPCtrlManager::ClearRTPCountByAmount(std::int64_t amount) {
    if (!ShouldClearRTPCount(0))
        return;
    LogUtility::Log("the player is forgiven up to ", amount, " of ", -CalculateZ(0), " credits");
    const int root = _normalRTPPoolIds.front();
    // Bet after bet, the amount pays for what was won above the ideal: 300 clear an excess of 200,
    // and 100 are left for the next bet.
    for (auto& [bet, records] : *User().RTPPool) {
        const std::int64_t tooMuch = -CalculateZ(bet);
        if (tooMuch <= 0)
            continue;
        if (amount < tooMuch) {
            // The rest does not cover this bet's excess, so it is added to the bets, which lowers
            // the counted return without resetting the record. The root's record exists, since an
            // excess can only come from its wins.
            records.at(root).Bet += static_cast<std::uint64_t>(amount);
            return;
        }
        ClearRTPData(bet, root, 0);
        amount -= tooMuch;
    }
}

// The ideal return minus what was really won, for one bet or, with 0, for all of them. Below zero
// the player is ahead: with an ideal of 0.9, bets of 1000 and wins of 1100 give about -200.
std::int64_t RTPCtrlManager::CalculateZ(std::uint64_t bet) const {
    std::uint64_t bets = 0, wins = 0;
    for (const auto& [betOfRecords, records] : *User().RTPPool) {
        const auto root = records.find(_normalRTPPoolIds.front());
        if ((bet != 0 && bet != betOfRecords) || root == records.end())
            continue;
        bets += root->second.Bet;
        wins += root->second.Win;
    }
    const auto ideal = static_cast<std::int64_t>(_idealRTP * static_cast<float>(bets));
    return ideal - static_cast<std::int64_t>(wins);
}

// --- what depends on the mode

const RollHelper& RTPCtrlManager::GetReelRollHelper(const SingleReel& reel, bool useSmallGameProb) const {
    // The small game's own odds go before any mode. The two Lucky_Normal modes roll with the
    // normal reels, as only LongLucky has the lucky ones.
    if (useSmallGameProb)
        return reel.SmallgameRollHelper();
    if (IsUnlucky(_mode))
        return reel.UnluckyRollHelper();
    return _mode == LongLucky ? reel.LuckyRollHelper() : reel.NormalRollHelper();
}

float RTPCtrlManager::GetCurCollectRate(const MachineConfig& config) const {
    return RateOf(_mode, config.BasicConfig.NormalCollectRate, config.BasicConfig.LuckyCollectRate);
}

float RTPCtrlManager::GetCurCollection2Rate(const MachineConfig& config) const {
    return RateOf(_mode, config.BasicConfig.Collection2RateNormal, config.BasicConfig.Collection2RateLucky);
}

const std::vector<int>& RTPCtrlManager::GetBonusBetWeight(const MachineConfig& config) const {
    const BasicConfig& basic = config.BasicConfig;
    // Unlike the rates above, all unlucky modes share one table here.
    if (IsUnlucky(_mode))
        return basic.UnluckyBonusBetRatioProb;
    return _mode == LongLucky ? basic.LuckyBonusBetRatioProb : basic.NormalBonusBetRatioProb;
}

std::vector<float> RTPCtrlManager::GetRespinSwitchSymbolProb(const CoreMachine& machine) const {
    const auto* config = machine.Config().GetSmallGameConfig<RepidHitConfig>(machine.SmallGameState());
    // Without a matching config for the current small game the list is empty, which callers have
    // to expect.
    if (!config)
        return {};
    // BonusRespin has its own three lists; every other state that has such a config uses those for
    // few respins.
    if (machine.SmallGameState() == SmallGameState::BonusRespin) {
        if (IsUnlucky(_mode))
            return config->UnluckyRespinSwitchSymbolProb;
        return _mode == LongLucky ? config->LuckyRespinSwitchSymbolProb : config->RespinSwitchSymbolProb;
    }
    if (IsUnlucky(_mode))
        return config->UnluckyFewTimesRespinSwitchSymbolProb;
    return _mode == LongLucky ? config->LuckyFewTimesRespinSwitchSymbolProb
                              : config->FewTimesRespinSwitchSymbolProb;
}
