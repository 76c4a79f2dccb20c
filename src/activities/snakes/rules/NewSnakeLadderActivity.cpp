/*
 * Keeps the rules and the player's record of a run. MoveChess takes the next planned roll and
 * TryUseSuperDice goes up to six cells; both describe the move with RollDiceTo, apply it with Move
 * and let CheckUserDataAfterRoll pay prizes, change the level and save. The record is thus
 * complete before the caller gets the result to play. The plan in _game depends on level, place,
 * difficulty and board prop, so RefreshGameManager has to run when one of them changes in a way
 * the plan didn't foresee.
 */
#include "activities/snakes/rules/NewSnakeLadderActivity.h"

#include "activities/rules/ActivityManager.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/PurchaseGrants.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/Decimal.h"
#include "utility/RandomUtility.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kTutorialDice = 3, kSuperDice = 6;

// The same order as the rises that SaveUserData hands on.
ENUM(NewSnakeLadderMissionType, RollDice = 1, MoveSteps, PassLevel, PassCycle)

UserBasicData& Player() {
    return UserBasicData::Instance();
}

} // namespace

constexpr PropsActivity::Traits NewSnakeLadderActivity::kTraits = {
    .dice = "dice",
    .propTitle = "SnakeLadderProp",
    .passMission = CreditsChangeSource::NewSnakeLadderActivity_MissionPass,
    .passLevel = CreditsChangeSource::NewSnakeLadderActivity_PassLevel,
    .box = CreditsChangeSource::NewSnakeLadderActivity_Box,
    .passCycle = CreditsChangeSource::NewSnakeLadderActivity_PassCycle,
    .store = CreditsChangeSource::NewSnakeLadderActivity_Store};

NewSnakeLadderActivity::NewSnakeLadderActivity(const ::ActivityData& data)
    : PropsActivity(data, kTraits, _userData) {}

// --- the run

bool NewSnakeLadderActivity::OpenActivity() {
    _config = NewSnakeLadderConfig::LoadData(ActivityData.BundleName);
    // Leaves before the record is read, as everything below needs the boards.
    if (!_config)
        return false;
    _userData = NewSnakeLadderDataManager::DecodedUserData(*Player().NewSnakeLadderDataBytes);
    // Has to come before planning, which looks up the board and starts from the place in the
    // record.
    RepairUserData();
    // On a first open there is no run to plan for; FreshData plans when it starts one.
    if (!IsFirstOpen())
        RefreshGameManager();
    engine::World::Current().status.Add(this, "cell", [this] { return _userData.ChessPlace; });
    return PropsActivity::OpenActivity();
}

std::uint64_t NewSnakeLadderActivity::StartTimeStamp() const {
    return Player().NewSnakeLadderStartTimeStamp;
}

void NewSnakeLadderActivity::FreshData() {
    const SaveOnce once;
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    Player().NewSnakeLadderStartTimeStamp = now;
    // The old record is set aside so that KeepForNextRun can carry over what outlasts a run.
    const NewSnakeLadderUserData old = std::exchange(_userData, NewSnakeLadderUserData());
    KeepForNextRun(old, _userData);
    // This stamp is set once and not renewed with later runs, so only the player's first run asks
    // for the tutorial.
    if (Player().NewSnakeLadderAbsoluteFirstStamp == std::uint64_t{0}) {
        Player().NewSnakeLadderAbsoluteFirstStamp = now;
        _userData.NeedTutorial = true;
    }
    // Otherwise the next save would compare the new run with the old one.
    _lastData.reset();
    SetLevel(0);
    RefreshGameManager();
    SaveUserData();
}

// The texts may have changed since, or the record was damaged.
void NewSnakeLadderActivity::RepairUserData() {
    // The same range that SetLevel can store.
    _userData.Level = std::clamp(_userData.Level, 0, 255);
    if (_userData.InflationIndex >= Config().inflation_config.size() || _userData.FinalPrize == 0)
        ResetInflation();
    const int destination = Config().GetLevelData(_userData.Level).Destination();
    // The last cell is no place to rest on, since reaching it leads to the next board at once.
    // With a destination of 100 the places 1 to 99 are kept, and 0, 100 or more become 1.
    if (_userData.ChessPlace < 1 || std::cmp_greater_equal(_userData.ChessPlace, destination))
        _userData.ChessPlace = 1;
}

void NewSnakeLadderActivity::StoreUserData() {
    Player().NewSnakeLadderDataBytes = NewSnakeLadderDataManager::EncodedUserData(_userData);
}

void NewSnakeLadderActivity::SaveUserData() {
    const SaveOnce once;
    // Missions progress by the difference between two saves. The first save has nothing to compare
    // with and reports no progress.
    if (const auto last = std::exchange(_lastData, _userData)) {
        const auto rise = [](auto before, auto now) {
            // The counters start again with each board. A fall from 12 to 0 counts as 0 instead of
            // wrapping round as an unsigned difference would.
            return now > before ? static_cast<int>(now - before) : 0;
        };
        RefreshMissionState(
            {rise(last->RollDiceCount, _userData.RollDiceCount),
             rise(last->StepCount, _userData.StepCount),
             rise(last->Level, _userData.Level),
             rise(Config().GetCycle(last->Level), GetCurrentCycle())});
    } else {
        RefreshMissionState({});
    }
    PropsActivity::SaveUserData();
}

void NewSnakeLadderActivity::OnClosed() {
    Report("CloseGameOrActivity");
}

void NewSnakeLadderActivity::Report(const std::string& key, const std::vector<std::string>& texts) const {
    AnalysisManager::Instance().TrackNewSnakeLadder(key, &_userData, texts);
}

double NewSnakeLadderActivity::GetLevelShare(int level) const {
    return Config().GetLevelData(level).proportion_to_ultimate_prize;
}

void NewSnakeLadderActivity::RefreshGameManager() {
    const NewSnakeLadderLevelConfig& board = Config().GetLevelData(_userData.Level);
    const auto& degree = Config().GetDifficultyDegree(_userData.Level);
    // Moves the range of steps by the difficulty and takes off the rolls already made. With a
    // difficulty of -2 after 5 rolls the shift is -7, so 12 to 20 becomes 5 to 13, unless
    // absolute_min is higher than 13.
    const int shift = _userData.CurrentDifficulty - static_cast<int>(_userData.RollDiceCount);
    NewSnakeLadderGameData data{
        .minStep = std::max(0, degree.min_step + shift),
        .maxStep = std::max({0, degree.absolute_min, degree.max_step + shift}),
        .currentCell = static_cast<int>(_userData.ChessPlace),
        .removeSnakes = IsDuringBoardProp()};
    const int left = board.Destination() - data.currentCell;
    if (data.removeSnakes && left < data.minStep) {
        const int newMin = 2 * (left + 2 * data.minStep) / 3;
        data.maxStep += newMin - data.minStep;
        data.minStep = newMin;
    }
    _game.emplace(Config(), board, data);
    // Raised once the new plan is in place, so that listeners can read it.
    onPathPlanned.Raise();
}

bool NewSnakeLadderActivity::TryGetTutorialReward() {
    if (!_userData.NeedTutorial)
        return false;
    // Cleared here, so the dice are given once however often the board is opened.
    _userData.NeedTutorial = false;
    AddDice(kTutorialDice);
    return true;
}

// --- dice

std::optional<NewSnakeLadderDiceResult> NewSnakeLadderActivity::MoveChess() {
    if (_userData.DiceNum == 0)
        return std::nullopt;
    const SaveOnce once;
    if (!std::exchange(_userData.Joined, true))
        Report("FirstRoll");
    // Remembered for the report, since Move overwrites the place.
    const int from = static_cast<int>(_userData.ChessPlace);
    // The plan already counts on this cell, so a normal roll needs no new plan unless it passes
    // the level.
    const auto [cell, dice] = _game->GetNext();
    // Must come before Move, because the path starts from the old place.
    NewSnakeLadderDiceResult result = RollDiceTo(cell, dice);
    --_userData.DiceNum;
    Move(result);
    CheckUserDataAfterRoll(result);
    // Asked only after the prizes are booked: the last die may have won new ones, and then the
    // store needn't open.
    result.popStore = _userData.DiceNum == 0;
    ReportUseDice("Normal", from, result);
    return result;
}

std::optional<NewSnakeLadderDiceResult> NewSnakeLadderActivity::TryUseSuperDice() {
    if (_userData.PropBValue == 0)
        return std::nullopt;
    const SaveOnce once;
    const int from = static_cast<int>(_userData.ChessPlace);
    const int destination = Config().GetLevelData(_userData.Level).Destination();
    // The piece stops on the last cell, but the roll still counts as six: from 97 on a board of
    // 100 the path has 3 cells and StepCount grows by 6.
    NewSnakeLadderDiceResult result = RollDiceTo(std::min(from + kSuperDice, destination), kSuperDice);
    --_userData.PropBValue;
    Move(result);
    if (const int bought = GetPurchasePropRewardByType(PropType::SuperDice); bought > 0) {
        // Each used die lowers the difficulty by its part of what the purchase is worth, rounded
        // up: 4 spread over 3 dice gives 2 for each.
        const auto down = static_cast<float>(Config().GetDifficultyDownAfterPaid(_userData.Level));
        LowerDifficulty(static_cast<int>(std::ceil(down / static_cast<float>(bought))));
    }
    // Comes after LowerDifficulty, so that a level passed with this die hands the change on to the
    // next board.
    CheckUserDataAfterRoll(result);
    result.popStore = _userData.PropBValue == 0;
    // A super die leaves the planned path, so the rest is planned anew from where the piece
    // stands.
    RefreshGameManager();
    ReportUseDice("Super", from, result);
    return result;
}

// The last cell has neither snake nor ladder.
NewSnakeLadderDiceResult NewSnakeLadderActivity::RollDiceTo(int index, int dice) const {
    // Changes nothing in the record; it only describes the move.
    const NewSnakeLadderLevelConfig& board = Config().GetLevelData(_userData.Level);
    const NewSnakeLadderLevelConfig::CellData& cell = board.Cell(index);
    NewSnakeLadderDiceResult result{.level = _userData.Level, .diceResult = dice, .chessPlace = index};
    for (int passed = static_cast<int>(_userData.ChessPlace) + 1; passed <= index; ++passed)
        result.path.push_back(passed);
    // Uses the flag of the plan, so that the move agrees with the path even if the prop has
    // changed since. Ladders work in either case.
    result.snake = cell.IsSnake() && !_game->Data().removeSnakes;
    result.ladder = cell.IsLadder();
    if (result.snake || result.ladder) {
        result.chessPlace = cell.skip_to;
        // Added as the last entry, after the cells that are walked; the board relies on this to
        // tell hops from the climb or slide.
        result.path.push_back(cell.skip_to);
    }
    // The box is that of the cell where the piece ends up, after a snake or ladder.
    const auto& box = Config().GetCellLevel(board.Cell(result.chessPlace).cell_level);
    // Only a draw of 10 gives dice. Otherwise the box holds credits, a share of the final prize
    // that depends on the board and the box.
    if (RandomUtility::RandomRangeWithoutRandomGenerator(1, 11) == 10)
        result.addDice = box.dice;
    else
        result.addCredits =
            ShareOfFinalPrize(board.proportion_to_ultimate_prize * box.ratio_to_level_rewards);
    return result;
}

void NewSnakeLadderActivity::Move(const NewSnakeLadderDiceResult& result) {
    Player().CountGift();
    ++_userData.RollDiceCount;
    _userData.StepCount += static_cast<std::uint32_t>(result.diceResult);
    _userData.ChessPlace = static_cast<std::uint32_t>(result.chessPlace);
}

// Whoever hears of a prize finds the piece on the next board already.
void NewSnakeLadderActivity::CheckUserDataAfterRoll(NewSnakeLadderDiceResult& result) {
    // Read before SetLevel changes them.
    const int level = _userData.Level, cycle = GetCurrentCycle();
    _userData.DiceNum += static_cast<std::uint32_t>(result.addDice);
    if (std::cmp_greater_equal(_userData.ChessPlace, Config().GetLevelData(level).Destination())) {
        Report("PassLevel", {std::to_string(_userData.RollDiceCount)});
        // SetLevel may begin a new cycle and reset the final prize, so the one that was won is
        // kept here.
        const std::uint64_t finalPrize = _userData.FinalPrize;
        result.passLevel = true;
        result.passLevelReward = GetLevelPrize(level);
        SetLevel(level + 1);
        // Back at the first board, so the cycle that has just ended is the one to be paid.
        if (GetLevelInCycle() == 0) {
            result.passCycle = cycle;
            result.passCycleReward = finalPrize;
        }
        RefreshGameManager();
        PayLevel(level, result.passLevelReward);
    }
    // Zero is a valid cycle here; a negative number means that none was passed.
    if (result.passCycle >= 0)
        PayCycle(result.passCycleReward);
    PayCredits(result.addCredits, kTraits.box);
    // Saves once the piece, dice, level and prizes are all booked.
    SaveUserData();
}

// The first board of a cycle decides about its final prize.
void NewSnakeLadderActivity::SetLevel(int level) {
    // The level is kept to a byte, so after 255 it starts again at 0.
    _userData.Level = static_cast<std::uint8_t>(level);
    _userData.ChessPlace = 1;
    _userData.StepCount = _userData.RollDiceCount = 0;
    // Takes over what LowerDifficulty has put aside for this board. The first board of a cycle
    // drops it again below.
    _userData.CurrentDifficulty = std::exchange(_userData.NextLevelDifficulty, 0);
    if (GetLevelInCycle() == 0) {
        _userData.CurrentDifficulty = 0;
        ResetInflation();
    }
}

// What this board is spared the next one has more.
void NewSnakeLadderActivity::LowerDifficulty(int rolls) {
    // A change of 3 moves the range in RefreshGameManager down by 3 on this board and up by 3 on
    // the next.
    _userData.CurrentDifficulty -= rolls;
    _userData.NextLevelDifficulty += rolls;
}

void NewSnakeLadderActivity::ReportUseDice(
    const std::string& kind, int from, const NewSnakeLadderDiceResult& result) const {
    Report(
        "UseDice",
        {kind,
         "ori" + std::to_string(from),
         result.ladder      ? "ladder"
             : result.snake ? "snake"
                            : "",
         result.snake ? std::to_string(from + result.diceResult) : ""});
}

void NewSnakeLadderActivity::OnBarMoved(int permill, int spinTimes) {
    Report("GetFreeDice", {(Decimal(permill) / Decimal(1000)).ToString(), std::to_string(spinTimes)});
}

void NewSnakeLadderActivity::OnBarFilled(std::uint32_t dice) {
    if (dice > 0)
        Report("AddSpinDice", {std::to_string(dice)});
}

void NewSnakeLadderActivity::OnMissionComplete(int type) {
    Report("PassMission", {std::string(engine::NameOf(static_cast<NewSnakeLadderMissionType>(type)))});
}

// --- purchases

GrantedPurchase NewSnakeLadderActivity::Grant(const IAPCatalogData& row, const IAPData& purchase) {
    // An open activity has its own copy of the record and would overwrite the stored bytes with
    // its next save, so it must book the purchase itself. Without one the stored record is
    // decoded, changed and written back.
    if (auto* open = ActivityManager::Opened<NewSnakeLadderActivity>())
        return open->HandleBuySuccess(row, purchase);
    NewSnakeLadderUserData record =
        NewSnakeLadderDataManager::DecodedUserData(*Player().NewSnakeLadderDataBytes);
    GrantedPurchase granted = PayProp(record, kTraits, row, purchase);
    granted.Tip = kNextRunTip;
    Player().NewSnakeLadderDataBytes = NewSnakeLadderDataManager::EncodedUserData(record);
    return granted;
}

// Super dice shorten the way with each one that is used.
void NewSnakeLadderActivity::OnPropBought(PropType type, int dice) {
    Report("AddPurchaseDice", {std::to_string(dice)});
    // Other purchases lower the difficulty at once by the full amount; TryUseSuperDice does it in
    // parts.
    if (type != PropType::SuperDice)
        LowerDifficulty(Config().GetDifficultyDownAfterPaid(_userData.Level));
    // Difficulty or board prop may have changed, and the old plan was made without that.
    RefreshGameManager();
}

// --- for testers

void NewSnakeLadderActivity::ReplaceUserData(const NewSnakeLadderUserData& data) {
    _userData = data;
    // Typed numbers may lie outside the board, so they are put right before a path is planned from
    // them.
    RepairUserData();
    RefreshGameManager();
    SaveUserData();
}

void NewSnakeLadderActivity::TestResetInflation() {
    ResetInflation();
    SaveUserData();
}
