#include "activities/bingo/rules/NewBingoActivity.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/PurchaseGrants.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"

#include <algorithm>

namespace {

ENUM(NewBingoMissionType, RollBall = 1, PassSmallLevel, PassLevel, PassCycle)

UserBasicData& Player() {
    return UserBasicData::Instance();
}

} // namespace

constexpr PropsActivity::Traits NewBingoActivity::kTraits = {
    .dice = "balls",
    .propTitle = "BingoProp",
    .passMission = CreditsChangeSource::NewBingoActivity_PassMission,
    .passLevel = CreditsChangeSource::NewBingoActivity_PassLevel,
    .box = CreditsChangeSource::NewBingoActivity_Box,
    .passCycle = CreditsChangeSource::NewBingoActivity_PassCycle,
    .store = CreditsChangeSource::NewBingoActivity_Store};

NewBingoActivity::NewBingoActivity(const ::ActivityData& data) : PropsActivity(data, kTraits, _userData) {}

// --- the run

bool NewBingoActivity::OpenActivity() {
    _config = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<NewBingoActivityConfig>(
        ActivityData.BundleName, "BasicConfig");
    if (!_config)
        return false;
    _userData = NewBingoUserDataManager::DecodeUserData(*Player().NewBingoDataBytes);
    RepairUserData();
    if (!IsFirstOpen())
        RefreshGame(/*changeWinType=*/false);
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "smallLevel", [this] { return _userData.SmallLevel; });
    status.Add(this, "drawn", [this] {
        std::vector<std::string> numbers;
        for (const int bingo : _userData.CollectedBingoes)
            numbers.push_back(std::to_string(bingo));
        return numbers;
    });
    return PropsActivity::OpenActivity();
}

std::uint64_t NewBingoActivity::StartTimeStamp() const {
    return Player().NewBingoStartTimeStamp;
}

void NewBingoActivity::FreshData() {
    const SaveOnce once;
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    Player().NewBingoStartTimeStamp = now;
    if (Player().NewBingoAbsoluteFirstStamp == std::uint64_t{0})
        Player().NewBingoAbsoluteFirstStamp = now;
    const NewBingoUserData old = std::exchange(_userData, NewBingoUserData());
    KeepForNextRun(old, _userData);
    _userData.NeedTutorial = true;
    SetLevel(0);
    RefreshGame(/*changeWinType=*/true);
    const std::uint64_t gifts = Player().GiftCount;
    PayCycle(0);                       // its cards
    Player().GiftCount = gifts;        // they come by themselves, on each device
    RefreshMissionState({0, 0, 0, 1}); // the first cycle counts as one
    SaveUserData();
}

// The texts may have changed since, or the record was damaged.
void NewBingoActivity::RepairUserData() {
    _userData.Level = std::clamp(_userData.Level, 0, 255);
    const auto rows = Config().inflation_config.size();
    if (_userData.InflationIndex >= rows || _userData.FinalPrize == 0)
        ResetInflation();
    if (_userData.SmallLevel >= GetSmallLevelCount())
        _userData.SmallLevel = 0;
    if (_userData.MapBingoes.size() != NewBingoUserData::MAP_BINGOES_COUNT)
        _userData.RefreshNewMapBingoes();
    const auto* pattern = Config().FindWinType(_userData.WinType);
    if (!pattern || pattern->group != Config().GetSmallLevelWinGroup(_userData.Level, _userData.SmallLevel))
        ChangeWinType();
}

void NewBingoActivity::ChangeWinType() {
    const int level = _userData.Level, smallLevel = _userData.SmallLevel;
    int type = Config().GetSmallLevelWinType(level, smallLevel);
    if (type < 0)
        type = Config().GetWinTypeFromGroupByRandom(Config().GetSmallLevelWinGroup(level, smallLevel));
    _userData.WinType = static_cast<std::uint8_t>(type);
}

void NewBingoActivity::StoreUserData() {
    Player().NewBingoDataBytes = NewBingoUserDataManager::EncodedUserData(_userData);
}

void NewBingoActivity::OnClosed() {
    Report("CloseGameOrActivity");
}

void NewBingoActivity::Report(const std::string& key, const std::string& text) const {
    AnalysisManager::Instance().TrackNewBingo(key, &_userData, text);
}

double NewBingoActivity::GetLevelShare(int level) const {
    return Config().GetLevelData(level).proportion_to_ultimate;
}

std::vector<std::vector<int>> NewBingoActivity::GetWinCombinations() const {
    return Config().GetWinCombinationsByGroup(
        Config().GetSmallLevelWinGroup(_userData.Level, _userData.SmallLevel));
}

void NewBingoActivity::RefreshGame(bool changeWinType) {
    if (changeWinType)
        ChangeWinType();
    const auto& drawn = _userData.CollectedBingoes; // with the free cell
    const int planned = Config().GetSmallLevelDifficulty(_userData.Level, _userData.SmallLevel);
    NewBingoGameData data{
        .leastStep = planned - static_cast<int>(drawn.size()) + 1,
        .mapBingoes = _userData.MapBingoes,
        .allWinCombination = GetWinCombinations(),
        .winCombination = Config().FindWinType(_userData.WinType)->combination};
    for (int bingo = 1; bingo <= NewBingoUserData::kNumbers; ++bingo) {
        if (std::ranges::count(drawn, bingo) == 0)
            data.allBingoes.push_back(bingo);
    }
    _game.emplace(data);
}

// --- balls

std::optional<NewBingoRollBallsResult> NewBingoActivity::RollBalls() {
    const bool isSuper = _userData.PropBValue > 0;
    if (!isSuper && _userData.DiceNum == 0)
        return std::nullopt;
    const SaveOnce once;
    const int count = IsDuringBoardProp() ? 2 : 1;
    if (isSuper)
        --_userData.PropBValue;
    else
        --_userData.DiceNum;
    NewBingoRollBallsResult result;
    for (int i = 0; i < count; ++i) {
        int bingo = isSuper ? _game->GetNextSuperBingo() : _game->GetNextBingo();
        auto& drawn = _userData.CollectedBingoes;
        if (bingo < 0) { // the first of two balls was the last one planned
            for (bingo = 1; bingo < NewBingoUserData::kNumbers && std::ranges::count(drawn, bingo) > 0;)
                ++bingo;
        }
        result.newBingoes.push_back(bingo);
        drawn.push_back(static_cast<std::uint8_t>(bingo));
        CheckGetTreasure(bingo, result);
    }
    result.userDataBeforePass = _userData;
    CheckPassSmallLevel(result);
    _userData.UseBallTimes += count;
    Player().CountGift();
    RefreshMissionState({count, result.passSmallLevel, result.passLevel >= 0, result.passCycle >= 0});
    SaveUserData();
    Report("RollBalls");
    return result;
}

void NewBingoActivity::CheckGetTreasure(int bingo, NewBingoRollBallsResult& result) {
    if (std::ranges::count(_userData.MapTreasures, bingo) == 0)
        return;
    const NewBingoActivityConfig::MapTreasure& treasure = Config().GetMapTreasureByRandom();
    const std::uint64_t credits =
        ShareOfFinalPrize(GetLevelShare(_userData.Level) * treasure.ratio_to_level_rewards);
    PayCredits(credits, kTraits.box);
    _userData.DiceNum += static_cast<std::uint32_t>(treasure.ball);
    result.addCredits += credits;
    result.addBall += treasure.ball;
}

// Whoever hears of a prize finds the next card dealt already.
void NewBingoActivity::CheckPassSmallLevel(NewBingoRollBallsResult& result) {
    const int level = _userData.Level, cycle = GetCurrentCycle();
    result.passLevelPrize = GetLevelPrize(level);
    result.passCyclePrize = _userData.FinalPrize;
    if (!_game->CheckWin(_userData.CollectedBingoes))
        return;
    Report("PassSmallLevel");
    result.passSmallLevel = true;
    ++_userData.SmallLevel;
    _userData.RefreshNewMapBingoes();
    if (_userData.SmallLevel >= GetSmallLevelCount()) {
        Report("PassLevel", std::to_string(level));
        result.passLevel = level;
        SetLevel(level + 1);
        if (GetLevelInCycle() == 0)
            result.passCycle = cycle;
    }
    RefreshGame(/*changeWinType=*/true);
    if (result.passLevel >= 0)
        PayLevel(level, result.passLevelPrize);
    if (result.passCycle >= 0)
        PayCycle(result.passCyclePrize);
}

// The first level of a cycle decides about its final prize.
void NewBingoActivity::SetLevel(int level) {
    _userData.Level = static_cast<std::uint8_t>(level);
    _userData.SmallLevel = 0;
    if (GetLevelInCycle() == 0)
        ResetInflation();
}

void NewBingoActivity::OnBarFilled(std::uint32_t dice) {
    _userData.NeedTutorial = false;
    Report("SpinBall", std::to_string(dice));
}

void NewBingoActivity::OnMissionComplete(int type) {
    Report("MissionComplete", std::string(engine::NameOf(static_cast<NewBingoMissionType>(type))));
}

// --- purchases

GrantedPurchase NewBingoActivity::Grant(const IAPCatalogData& row, const IAPData& purchase) {
    if (auto* open = ActivityManager::Opened<NewBingoActivity>())
        return open->HandleBuySuccess(row, purchase);
    NewBingoUserData record = NewBingoUserDataManager::DecodeUserData(*Player().NewBingoDataBytes);
    GrantedPurchase granted = PayProp(record, kTraits, row, purchase);
    granted.Tip = kNextRunTip;
    Player().NewBingoDataBytes = NewBingoUserDataManager::EncodedUserData(record);
    return granted;
}

void NewBingoActivity::OnPropBought(PropType, int) {
    const bool isDouble = IsDuringBoardProp(), isSuper = _userData.PropBValue > 0;
    if (isDouble || isSuper)
        Report("BingoPropChange", !isSuper ? "DoubleBall" : isDouble ? "DoubleSuperBall" : "SuperBall");
}

// --- for testers

void NewBingoActivity::ReplaceUserData(const NewBingoUserData& data) {
    _userData = data;
    RepairUserData();
    RefreshGame(/*changeWinType=*/false);
    SaveUserData();
}

void NewBingoActivity::TestResetInflation() {
    ResetInflation();
    SaveUserData();
}
