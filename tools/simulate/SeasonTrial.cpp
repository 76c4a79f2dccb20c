#include "tools/simulate/SeasonTrial.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/rules/SummaryHold.h"
#include "config/ActivityConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "tables/NewMissionTargetData.h"
#include "tools/simulate/RegularTrials.h"
#include "userdata/CreditsManager.h"
#include "userdata/LevelData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

#include <algorithm>

using engine::Json;
using PlayerTrials::kDay, PlayerTrials::kWeek;

namespace {

constexpr const char* kMachine = "M1";

CardSeasonActivity& Season() {
    return *ActivityManager::Opened<CardSeasonActivity>();
}

// One player's season. Each of its lines is a sum over all days.
class Course : public engine::Object {
public:
    explicit Course(const PlayerTrials::Regular& player) : _player(player) {
        TovrelEventManager::instance().AddListener(this, &Course::OnCredits);
        Season().onPackageOpened.Add(this, [this] { ++_sums["packages of " + _origin]; });
        Season().onAddCard.Add(this, [this](const AddCardResult& result, bool) { OnCards(result); });
        Season().onGroupsComplete.Add(this, [this](const std::vector<int>& groups) { OnGroups(groups); });
        Season().onAllComplete.Add(this, [this](int cycle) { OnAlbum(cycle); });
    }

    PlayerTrials::Sums Play(int days, const CoreSpinResult& anySpin) {
        const std::int64_t begin = engine::World::Current().clock.Utc();
        for (_day = 1; _day <= days; ++_day) {
            const SaveOnce once;
            engine::World::Current().clock.SetUtc(begin + (_day - 1) * kDay * 1000);
            PlayClawMachine();
            Spin(anySpin);
            FetchGifts();
            SpendAll();
        }
        for (const char* share : {"groups and albums", "wheel", "claw machine"})
            _sums["back from " + std::string(share)] /= _bets;
        _sums["level at the end"] = UserLevelSystem::Instance().Level();
        return _sums;
    }

private:
    void OnCredits(const CreditsChangeEvent& event) {
        const auto credits = static_cast<double>(event.ChangeValue);
        if (event.Source == CreditsChangeSource::Card_Album)
            _sums["back from groups and albums"] += credits;
        else if (event.Source == CreditsChangeSource::Card_ClawMachine)
            _sums["back from claw machine"] += credits;
        else if (event.Source == CreditsChangeSource::Card_FranticSpin)
            _sums["back from wheel"] += credits;
    }
    void OnCards(const AddCardResult& result) {
        _sums["cards"] += static_cast<double>(result.commingCards.size());
        _sums["new cards"] += static_cast<double>(result.newCards.size());
        _sums["stars"] += result.starCount;
        _sums["turns"] += result.spinTimes;
        for (const ZvsCardData* card : result.commingCards)
            ++_sums["cards of tier " + std::to_string(card->PackageIndex)];
    }
    void OnGroups(const std::vector<int>& groups) {
        _sums["groups"] += static_cast<double>(groups.size());
        if (!_sums.contains("first group after days"))
            _sums["first group after days"] = _day;
    }
    void OnAlbum(int cycle) {
        ++_sums["albums"];
        if (cycle == 0)
            _sums["album after days"] = _day;
    }

    void Spin(const CoreSpinResult& anySpin) {
        for (std::int64_t spin = 0; spin < _player.spinsOfDay; ++spin) {
            const std::uint64_t bet = _player.Bet();
            _bets += static_cast<double>(bet);
            _origin = "new levels";
            UserLevelSystem::Instance().AddLevelXP(static_cast<std::int64_t>(bet), /*save=*/false);
            _origin = "spins";
            spinFollowers.bookRound.Raise({kMachine, bet, 0, WinType::None, anySpin});
        }
    }

    // The most expensive button that he can pay, once a day.
    void PlayClawMachine() {
        _origin = "the claw machine";
        for (int button = 2; button >= 0; --button) {
            if (Season().ConsumeStar(button).ResultType == ConsumeStarResultType::Success) {
                ++_sums["claw plays with button " + std::to_string(button)];
                return;
            }
        }
    }

    // Cards among the free rewards of missions and pass, of which he fetches all.
    void FetchGifts() {
        constexpr int kWeekly = 2, kPass = 11; // groups
        _origin = "missions and pass";
        const auto targets = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<NewMissionTargetSheet>(
            "new_mission1", "NewMissionSetting_NewMissionTarget");
        for (const NewMissionTargetData& target : targets->DataArray) {
            if ((target.Group != kWeekly || _day % kWeek != 0) &&
                (target.Group != kPass || _day % RegularTrials::kDaysOfSeason != 0))
                continue;
            std::vector<RewardNode> rewards = RewardsManager::Instance().GetRewardsById(target.Reward);
            std::erase_if(rewards, [](const RewardNode& reward) {
                return !engine::NameOf(reward.RewardType).starts_with("CollectCard");
            });
            RewardsManager::Instance().AddReward(rewards, /*merge=*/false);
        }
    }

    void SpendAll() {
        _origin = "the wheel";
        while (Season().SeasonUserData().franticSpin > 0 || Season().CanCollectFrenzyChallenges()) {
            Season().CollectFrenzyChallenges();
            _sums["turns used"] += static_cast<double>(Season().GetAllFranticSpinResults().size());
        }
        for (const ZvsCardRarity rarity :
             {ZvsCardRarity::Normal, ZvsCardRarity::Golden, ZvsCardRarity::Both}) {
            while (!Season().GetWildCardsByRarity(rarity).empty()) {
                ++_sums["wild cards"];
                Season().UseWildCard(rarity, RarestMissing(rarity));
            }
        }
    }

    int RarestMissing(ZvsCardRarity rarity) const {
        CardSysConfig::Cards cards = CardSysConfig::Instance().GetCardDatas(
            rarity != ZvsCardRarity::Golden, rarity != ZvsCardRarity::Normal);
        const auto rank = [](const ZvsCardData* card) {
            return std::pair(!Season().IsCardCollected(card->Id), card->PackageIndex);
        };
        return (*std::ranges::max_element(cards, {}, rank))->Id;
    }

    const PlayerTrials::Regular& _player;
    PlayerTrials::Sums _sums;
    std::string _origin; // of packages that come now
    double _bets = 0;
    int _day = 0;
};

} // namespace

Json SeasonTrial::Play(const PlayerTrials::Regular& player, std::uint32_t players, std::uint32_t seed) {
    PlayerTrials::Download("cardseason1");
    PlayerTrials::Download("new_mission1");
    RandomUtility::SeedAllOthers(seed);
    const SummaryHold hold;
    CoreMachine machine(kMachine, UserMachineData::Instance());
    const std::shared_ptr<const CoreSpinResult> anySpin = machine.Spin(machine.MakeSpinInput(1000));
    ActivityConfig::Instance().LoadData();
    const ActivityData season =
        ActivityConfig::Instance().GetActivitiesByType(ActivityType::CardSeason).front();
    ActivityManager::Instance().OpenActivity(season);
    std::vector<PlayerTrials::Sums> seasons;
    for (std::uint32_t i = 0; i < players; ++i) {
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(player.level), 0}, /*save=*/false);
        TovrelEventManager::instance().Raise(UserDataLoadEvent());
        Season().ResetData();
        const int days = static_cast<int>((season.EndDate - season.StartDate) / kDay);
        seasons.push_back(Course(player).Play(days, *anySpin));
    }
    return PlayerTrials::Means(seasons);
}
