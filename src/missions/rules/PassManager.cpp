/*
 * Runs the season pass on top of MissionManager, which supplies the score and the list of targets.
 * The season's id, start, pass level and timed offer are kept in UserBasicData, and the two sheets
 * from LoadConfig give the prices and the chest. Score changes, payments and level-ups all lead to
 * RenewFinalReward, which stores the chest's credits while the pass is open, so that
 * MailFinalReward still finds them when the season is over. Purchases go out through TryBuy and
 * come back through GrantPass or GrantLevels. ResetPassActivity settles the old season before it
 * writes the new one.
 */
#include "missions/rules/PassManager.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/World.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "progress/rules/UserLevelSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/MailInfoManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

namespace {

constexpr std::string_view kPass = "PassBuy", kLevels = "PassLevel"; // titles of products; a number follows

UserBasicData& Records() {
    return UserBasicData::Instance();
}

MissionManager& Missions() {
    return MissionManager::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

// Builds the full title and looks for exactly that: "PassBuy" and 2 give "PassBuy2". The result
// points at the row itself, not at a copy, so it is good only as long as that row stays.
const IAPCatalogData* FindProduct(std::string_view title, int number) {
    const auto& rows = IAPCatalogConfig::Instance().ListSheet();
    const auto row =
        std::ranges::find(rows, std::string(title) + std::to_string(number), &IAPCatalogData::Title);
    return row == rows.end() ? nullptr : &*row;
}

// True means only that the purchase was started. What was paid for is given later, in GrantPass or
// GrantLevels.
bool TryBuy(const IAPCatalogData* product) {
    if (!product || !PassManager::Instance().IsPassOpen())
        return false;
    StoreManager::Instance().InitiatePurchase(product->ID);
    return true;
}

} // namespace

PassManager::PassManager() {
    Missions().Event_PassScoreChanged.Add(this, &PassManager::OnPassScoreChanged);
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &PassManager::OnLevelUp);
    events.AddListener(this, &PassManager::OnPaySuccess);
    events.AddListener(this, &PassManager::OnEnterMainMap);
    engine::Status& status = engine::World::Current().status;
    // The season reads 0 while the pass is closed, even if the records still hold its id.
    status.Add(this, "season", [this] { return IsPassOpen() ? Records().PassActivityId.Get() : 0; });
    status.Add(this, "passLevel", [this] { return PassLevel(); });
    status.Add(this, "passScore", [this] { return Score(); });
}

void PassManager::LoadConfig(const std::string& bundle) {
    RemoteAssetManager& assets = RemoteAssetManager::Instance();
    _passStageSheet = assets.LoadAssetFromAssetBundle<PassStageSheet>(bundle, "NewMissionSetting_PassStage");
    _passExtraTargetSheet =
        assets.LoadAssetFromAssetBundle<PassExtraTargetSheet>(bundle, "NewMissionSetting_PassExtraTarget");
    // The stage depends on the sheet, so it is worked out again once that is there.
    CheckPassStage();
}

void PassManager::CheckPassStage() {
    constexpr std::chrono::days kLately(30);
    if (_passStageSheet) {
        // The last row that fits wins, so the rows must be in ascending order of PlayerLevel. With
        // rows for levels 1, 20 and 50, a player at level 30 gets the stage of the second. If no
        // row fits, the earlier value stays.
        for (const PassStageData& stage : _passStageSheet->DataArray) {
            if (stage.PlayerLevel <= UserLevelSystem::Instance().Level())
                _fakePassStage = stage.Stage;
        }
    }
    const auto& payments = *Records().PayRecords; // by their time
    // The last entry is the latest payment. One made exactly 30 days ago still counts; with no
    // payments at all the test for empty keeps rbegin from being read.
    const bool hasPaid =
        !payments.empty() && payments.rbegin()->first + kLately >= NetworkTimeHelper::Instance().GetNowTime();
    _passStage = hasPaid ? _fakePassStage : 1;
}

// Stages count from 1 and rows from 0, so stage 3 is DataArray[2]. The row is found by its place;
// its Stage column isn't compared.
const PassStageData* PassManager::GetPassStageData(int stage) const {
    const bool isThere = _passStageSheet && stage >= 1 && stage <= std::ssize(_passStageSheet->DataArray);
    return isThere ? &_passStageSheet->DataArray[stage - 1] : nullptr;
}

// Both are needed: the schedule may have the event open before the missions are set up, and then
// there would be no score to work with.
bool PassManager::IsPassOpen() const {
    return Missions().Inited() && ActivityManager::Instance().IsActivityOpen(ActivityType::Pass);
}

int PassManager::PassLevel() const {
    return Records().PassLevel;
}

int PassManager::AvailableRewardCount() const {
    return Missions().GetAvailableRewardCount(MissionFreshType::Pass);
}

// Goes by the stored id and not by what is open now, so a season that has closed can still be
// settled. The result may be null and has to be tested.
MissionGroup* PassManager::Season() const {
    return Missions().GetGroupOfEvent(Records().PassActivityId);
}

std::uint64_t PassManager::Score() const {
    return Missions().GetScore(MissionFreshType::Pass);
}

// --- seasons

void PassManager::ResetPassActivity(const ActivityData& season) {
    const SaveOnce once;
    // Has to come first: it needs the season id, pass level and stage of the old season, and all
    // of these are replaced below.
    MailFinalReward();
    UserBasicData& records = Records();
    // HasPass still tells of the old season here, because PassLevel is set to 0 only afterwards. A
    // count of 2 becomes 3 with a pass and -1 without; the next season with a pass then makes it
    // 0.
    records.PassContinuousBuyCount = HasPass() ? records.PassContinuousBuyCount + 1 : -1;
    records.PassActiveStartTimeStamp = Now();
    records.PassActivityId = season.ID;
    records.PassLevel = 0;
    // Without a stored offer UpdateLimitedReward starts again from the first target.
    records.lastLimitedEndTime = 0;
    records.lastLimitedTargetId = 0;
    Missions().ClearPassTarget();
    CheckPassStage();
}

void PassManager::OnSeasonOpen() {
    const SaveOnce once;
    UpdateLimitedReward();
    RenewFinalReward();
    Missions().RenewAvailableRewardCount(MissionFreshType::Pass);
}

// An event may also be closed because the server or its schedule is out of reach. The schedule of an older
// game may know the season by another run.
bool PassManager::HasSeasonEnded() const {
    // Without the server's time it can't be told whether the season is over, so nothing is settled
    // yet.
    if (!NetworkTimeHelper::Instance().IsServerTimeGetted())
        return false;
    const auto begun = static_cast<std::int64_t>(Records().PassActiveStartTimeStamp.Get());
    const std::vector<ActivityData> rows = ActivityConfig::Instance().GetActivitiesByType(ActivityType::Pass);
    const auto row = std::ranges::find(rows, Records().PassActivityId.Get(), &ActivityData::ID);
    // If the row runs from 1000 to 2000, a season begun at 900 belongs to an earlier run and has
    // ended. One begun at 1500 has ended only when the time is past 2000. One begun at 2500, or
    // one without a row, doesn't count as ended.
    return row != rows.end() &&
        (begun < row->StartDate ||
         (begun <= row->EndDate && row->EndDate < NetworkTimeHelper::Instance().GetNowTimeStampLong()));
}

// An id of 0 marks a season that is already settled. MailFinalReward sets it, so coming to the
// main map again sends no second mail.
void PassManager::CheckLastPassFinalReward() {
    if (Records().PassActivityId != 0 && Missions().Inited() && HasSeasonEnded())
        MailFinalReward();
}

// The season is settled then, also for a device that takes the server's copy: this has no credits, so that
// they are worked out from what it has.
void PassManager::MailFinalReward() {
    const SaveOnce once;
    UserBasicData& records = Records();
    // An amount that RenewFinalReward has stored takes precedence. Only when there is none are the
    // credits worked out here, and that needs the season's id, which is why it is cleared last.
    if (PassFinalReward() == 0 && HasPass() && Season())
        records.LastPassFinalRewawrd = GetChestCredits();
    if (PassFinalReward() > 0)
        MailInfoManager::Instance().SendPassFinalRewardMail(PassFinalReward());
    records.LastPassFinalRewawrd = 0;
    records.PassActivityId = 0;
    records.Save();
}

void PassManager::OnPassScoreChanged() {
    UpdateLimitedReward();
    RenewFinalReward();
}

// One target after the other has more to give to whoever reaches it in time. The next has its turn when that
// one is reached, in time or not. Levels that are bought may pass several at once, which all count.
void PassManager::UpdateLimitedReward() {
    // Without an open pass or its targets there is nothing to offer, and a stored offer stays as
    // it is.
    if (!IsPassOpen() || !Season())
        return;
    UserBasicData& records = Records();
    const int now = static_cast<int>(Now());
    const auto& targets = Season()->MissionTargets();
    const auto offered =
        std::ranges::find(targets, records.lastLimitedTargetId.Get(), &NewMissionTargetData::ID);
    const bool hasOffer = offered != targets.end();
    // Say the targets lie at 100, 200 and 300, the first is on offer and the score jumps from 50
    // to 250. The first counts if its time hasn't run out, the second counts because it was passed
    // on the way, and the third becomes the new offer with its own time.
    for (auto target = hasOffer ? offered : targets.begin(); target != targets.end(); ++target) {
        if ((*target)->LimitedReward < 1)
            continue;
        if (Score() < static_cast<std::uint64_t>((*target)->Score)) {
            // The offer stands and keeps its end time. Writing it again would start its time anew
            // with each change of the score.
            if (target == offered)
                return;
            records.lastLimitedTargetId = (*target)->ID;
            records.lastLimitedEndTime = now + (*target)->LimitedTime;
            records.Save();
            return;
        }
        // Without an earlier offer, targets that are already reached are passed over and not
        // counted as reached in time.
        if (hasOffer && (target != offered || now <= records.lastLimitedEndTime))
            Missions().ReachLimitedMissionTarget((*target)->ID);
    }
}

// --- the chest

std::uint64_t PassManager::GetExtraScore() const {
    const auto total = static_cast<std::uint64_t>(Season() ? Season()->TotalScore() : 0);
    // The scores are unsigned, so 900 of 1000 must be caught here; the subtraction would wrap
    // round to a huge number.
    return Season() && Score() > total ? Score() - total : 0;
}

// Already true at exactly the total, when GetExtraScore is still 0.
bool PassManager::IsReachExtraReward() const {
    return Season() && Score() >= static_cast<std::uint64_t>(Season()->TotalScore());
}

// The level before the next one, or the last row when there is no next. With rows at 0, 500 and
// 1000 and an extra score of 600, the next level is 2 and the current one is 1. It never goes
// below 0, not even without a sheet.
int PassManager::GetCurrentExtraTargetLevel() const {
    const int next = GetNextExtraTargetLevel();
    const int last =
        _passExtraTargetSheet ? static_cast<int>(_passExtraTargetSheet->DataArray.size()) - 1 : 0;
    return std::max(next < 0 ? last : next - 1, 0);
}

// Takes the first row that asks for more than the extra score, so the rows must ascend by Score.
// Their Level must also match their place from 0, since GetExtraTargetDataByLevel uses it as an
// index.
int PassManager::GetNextExtraTargetLevel() const {
    if (_passExtraTargetSheet) {
        for (const PassExtraTargetData& row : _passExtraTargetSheet->DataArray) {
            if (static_cast<std::uint64_t>(row.Score) > GetExtraScore())
                return row.Level;
        }
    }
    return -1;
}

const PassExtraTargetData* PassManager::GetExtraTargetDataByLevel(int level) const {
    const bool isThere =
        _passExtraTargetSheet && level >= 0 && level < std::ssize(_passExtraTargetSheet->DataArray);
    return isThere ? &_passExtraTargetSheet->DataArray[level] : nullptr;
}

// Credits of the chest's level times the BoxRatio of the player's stage: 5000 and 3 give 15000.
// Both are widened first, so that the product can't overflow an int. Whether the player has the
// pass is left to the callers.
std::uint64_t PassManager::GetChestCredits() const {
    const PassExtraTargetData* target = GetExtraTargetDataByLevel(GetCurrentExtraTargetLevel());
    const PassStageData* stage = GetPassStageData(_passStage);
    return target && stage
        ? static_cast<std::uint64_t>(target->Credits) * static_cast<std::uint64_t>(stage->BoxRatio)
        : 0;
}

std::uint64_t PassManager::PassFinalReward() const {
    return Records().LastPassFinalRewawrd;
}

// Does nothing once the pass is closed. The amount stored last then stays until MailFinalReward
// sends it; a later payment or level-up doesn't change it.
void PassManager::RenewFinalReward() {
    if (!IsPassOpen())
        return;
    Records().LastPassFinalRewawrd = HasPass() ? GetChestCredits() : 0;
    Records().Save();
}

// --- buying

const IAPCatalogData* PassManager::GetPassBuyIAPCateGoryData(int stage) const {
    return FindProduct(kPass, stage);
}

const IAPCatalogData* PassManager::GetPassLevelIAPCateGoryData(int count) const {
    return FindProduct(kLevels, count);
}

std::vector<const IAPCatalogData*> PassManager::GetAllPassLevelIAPCateGoryDatas() const {
    std::vector<const IAPCatalogData*> products;
    for (const IAPCatalogData& row : IAPCatalogConfig::Instance().ListSheet()) {
        if (row.Title.starts_with(kLevels))
            products.push_back(&row);
    }
    // Sorted by the number and not by the title, since as text "PassLevel10" would come before
    // "PassLevel5".
    std::ranges::sort(products, {}, [](const IAPCatalogData* row) { return GetLevelCount(*row); });
    return products;
}

// The title must begin with kLevels; what follows is read as the number, so "PassLevel10" gives
// 10. Text that is no number gives 0, which GetScoreAfterBuying treats as nothing bought.
int PassManager::GetLevelCount(const IAPCatalogData& row) {
    return NumberText::Read<int>(row.Title.substr(kLevels.size())).value_or(0);
}

bool PassManager::StartBuyPass(int stage) {
    return !HasPass() && TryBuy(GetPassBuyIAPCateGoryData(stage));
}

bool PassManager::StartBuyRewardLevel(int count) {
    return TryBuy(GetPassLevelIAPCateGoryData(count));
}

// Tests again what StartBuyPass tested, because the season may have closed or the pass may have
// come while the payment was under way.
std::optional<GrantedPurchase> PassManager::GrantPass() {
    if (!IsPassOpen() || HasPass())
        return std::nullopt;
    SetPassLevel(1);
    AnalysisManager::Instance().ReportPassLevel(PassLevel());
    return GrantedPurchase{.IsShownByItself = true};
}

std::optional<GrantedPurchase> PassManager::GrantLevels(const IAPCatalogData& row) {
    const std::uint64_t before = Score();
    // With targets at 100, 200 and 300 and a score of 120, two levels lead to 300, so 180 are
    // added. A closed pass or a chest that can't grow leaves the score as it was, and the purchase
    // isn't granted.
    const std::uint64_t after = IsPassOpen() ? GetScoreAfterBuying(GetLevelCount(row)) : before;
    if (after <= before)
        return std::nullopt;
    Event_PassLevelsBought.Raise(before, after);
    Missions().AddMissionScore(MissionFreshType::Pass, after - before);
    return GrantedPurchase{.IsShownByItself = true};
}

// The index of the first target above the score, which is also the number of those reached, as
// long as the targets ascend. A score equal to a target has reached it. Callers must make sure
// that Season isn't null.
std::size_t PassManager::GetNextTarget() const {
    const auto& targets = Season()->MissionTargets();
    return static_cast<std::size_t>(
        std::ranges::find_if(
            targets,
            [score = Score()](const NewMissionTargetData* target) {
                return static_cast<std::uint64_t>(target->Score) > score;
            }) -
        targets.begin());
}

int PassManager::GetTargetAfterBuying(int count) const {
    return Season()
        ? std::min(
              static_cast<int>(GetNextTarget()) + count, static_cast<int>(Season()->MissionTargets().size()))
        : 0;
}

// After the last target they raise the chest.
std::uint64_t PassManager::GetScoreAfterBuying(int count) const {
    // A count below 1 must stop here: with no target reached yet, the index below would fall
    // before the first target.
    if (!Season() || Season()->MissionTargets().empty() || count < 1)
        return Score();
    if (!IsReachExtraReward())
        return static_cast<std::uint64_t>(
            Season()->MissionTargets()[static_cast<std::size_t>(GetTargetAfterBuying(count)) - 1]->Score);
    // Tries the highest level first and steps down to one that has a row. At level 3 with rows up
    // to 5, buying 5 tries 8, 7 and 6 and settles on 5. At the last level nothing is found and the
    // score stays.
    for (int level = GetCurrentExtraTargetLevel() + count; level > GetCurrentExtraTargetLevel(); --level) {
        // A row's Score counts from the last target, so the season's total is added to it.
        if (const PassExtraTargetData* target = GetExtraTargetDataByLevel(level))
            return static_cast<std::uint64_t>(Season()->TotalScore() + target->Score);
    }
    return Score();
}

// Taken from the last target that is reached. Before the first one, or without a season, it is 1,
// so that the pass itself can be bought from the start.
int PassManager::GetScoreUnlockedPassLevel() const {
    const std::size_t reached = Season() ? GetNextTarget() : 0;
    return reached == 0 ? 1 : Season()->MissionTargets()[reached - 1]->ExpansiveLevel;
}

// With pass level 0 and an unlocked level of 1 the result is 1. Once the pass level is 1, it is -1
// until a reached target has a higher ExpansiveLevel.
int PassManager::GetNextBuyablePassLevel() const {
    return PassLevel() < GetScoreUnlockedPassLevel() ? PassLevel() + 1 : -1;
}

void PassManager::SetPassLevel(int level) {
    const SaveOnce once;
    // The level is stored before anything else, because RenewFinalReward reads it through HasPass
    // and the listeners of the event may ask for it too.
    Records().PassLevel = level;
    Records().Save();
    RenewFinalReward();
    Event_PassLevelChanged.Raise();
    Missions().RenewAvailableRewardCount(MissionFreshType::Pass);
}

void PassManager::TestSetPassLevel(int level) {
    SetPassLevel(level);
}

// --- windows

bool PassManager::CanOffer() const {
    constexpr std::int64_t kTimeToUseIt = 3600; // seconds
    // Exactly an hour left is already too little; the comparison is strict.
    return IsPassOpen() && UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest) &&
        ActivityManager::Instance().GetActivityLastTime(ActivityType::Pass) > kTimeToUseIt;
}

void PassManager::CheckIfNeedShowIntroWindow() {
    // The flag is dropped only when the window is really asked for. A call that comes too early,
    // before the missions are known, doesn't use up the one time.
    if (_firstIntro && !HasPass() && CanOffer()) {
        _firstIntro = false;
        Event_ShowIntroWindow.Raise();
    }
}

void PassManager::CheckIfNeedShowBuyPassWindow() {
    constexpr std::uint64_t kPause = 600; // seconds
    // After a window at 1000 the next can come from 1601 on. The stored time starts at 0, so the
    // first one needn't wait, and it moves only when a window is shown.
    if (GetNextBuyablePassLevel() > 0 && Now() > _lastShowBuyPassTime + kPause && CanOffer()) {
        _lastShowBuyPassTime = Now();
        Event_ShowBuyPassWindow.Raise();
    }
}
