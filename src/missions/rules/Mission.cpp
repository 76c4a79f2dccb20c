/*
 * Keeps a mission's id, state and progress packed in one number, and lets kinds of missions differ
 * in how they count. CreateMission picks the class by the mission's type. The AddProgress
 * overrides decide what counts, and what does goes through SetProgress, which caps it at the
 * target and tells the listeners. Whatever a kind must remember beyond its progress, such as
 * machines played or spins used, lies in the extra info, which FreshMissionData clears along with
 * the progress.
 */
#include "missions/rules/Mission.h"

#include "config/MachineUnlockSettingConfig.h"
#include "missions/rules/MissionFactory.h"
#include "missions/rules/MissionManager.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"
#include "utility/TypeUtility.h"

namespace {

// Counts each machine once, by its name. Of those that it has had there is a bit, by their ids.
class SpinInDifferentMachineMission : public Mission {
public:
    using Mission::Mission;

    void AddProgress(std::uint64_t, const std::string& machine) override {
        const MachineUnlockSettingConfig& machines = MachineUnlockSettingConfig::Instance();
        const int id = machines.GetMachineIdByName(machine);
        if (id < 0)
            return;
        // The bits are made at the first machine that counts, with room for the machines known
        // now.
        std::vector<bool>& played = _extraInfo
            ? *_extraInfo
            : _extraInfo.emplace(static_cast<std::size_t>(machines.GetMachineCount()));
        const auto place = static_cast<std::size_t>(id);
        // An id may lie beyond the bits kept so far. From 10 bits, id 10 leads to 20 and id 50 to
        // 51; the old bits stay.
        if (place >= played.size())
            played.resize(std::max(2 * played.size(), place + 1));
        if (played[place])
            return;
        // The bit is set before SetProgress raises its event, so a listener finds both in
        // agreement.
        played[place] = true;
        SetProgress(GetProgress() + 1);
    }
};

class PayAmountMission : public Mission { // in cents
public:
    using Mission::Mission;

    // Progress and target stay whole cents and are divided only for display: 1999 is written from
    // 19.99.
    std::string GetProgressStr() const override {
        const auto dollars = [](std::uint64_t cents) {
            return NumberText::Write(static_cast<float>(cents) / 100);
        };
        return dollars(GetProgress()) + "/" + dollars(GetTargetValue());
    }
};

class TournamentRankMission : public Mission {
public:
    using Mission::Mission;

    void AddProgress(std::uint64_t count, const std::string& rank) override {
        // The second argument carries the rank here. Without a rank condition nothing is counted.
        const auto* condition = FindCountHandler<TournamentRankCountHandler>();
        if (condition && condition->TournamentRankBigThan(rank))
            Mission::AddProgress(count, rank);
    }
};

// Whoever has ever paid sees no ads, and need not watch any.
class WatchAdsMission : public Mission {
public:
    using Mission::Mission;

    void AddProgress(std::uint64_t count, const std::string& parameter) override {
        if (HasPaid() || parameter == MissionManager::PayMissionParam)
            ForceFinish();
        else
            Mission::AddProgress(count, parameter);
    }
    void FreshMissionData() override {
        // The base sets the mission back to Lock and zero, so it must run first or it would undo
        // the finish.
        Mission::FreshMissionData();
        if (HasPaid())
            ForceFinish();
    }

private:
    static bool HasPaid() { return UserBasicData::Instance().TotalPayAmount > 0; }
    void ForceFinish() {
        // Each setter keeps the other's part of the value. With the state first, listeners to the
        // progress already see Finish.
        SetState(MissionState::Finish);
        SetProgress(GetTargetValue());
    }
};

} // namespace

MissionState Mission::GetMissionState(std::uint64_t value) {
    // The shift binds tighter than the mask: the state is moved down first, then the id above it
    // is cut off.
    return TypeUtility::GetEnumFromInt<MissionState>(static_cast<int>(value >> StateOffset & StateMask));
}

Mission::Mission(const MissionColumns& data)
    : _data(data),
      _countHandler(MissionFactory::CreateCountHandler(data.CountTypes, data.CountParams)),
      _unlockHandler(MissionFactory::CreateUnlockHandler(data.UnlockTypes, data.UnlockParams)) {
    Write(MissionState::Lock, 0);
}

void Mission::SetState(MissionState state) {
    Write(state, GetProgress());
    Event_StateChanged.Raise();
}

// Progress stops at the target: 95 of 100 plus 10 gives 100. The event is raised even if the
// number stays the same.
void Mission::SetProgress(std::uint64_t progress) {
    Write(GetState(), std::min(progress, GetTargetValue()));
    Event_ProgressChanged.Raise();
}

void Mission::AddProgress(std::uint64_t count, const std::string&) {
    SetProgress(GetProgress() + count);
}

// Writes directly instead of through the setters, so neither event is raised.
void Mission::FreshMissionData() {
    Write(MissionState::Lock, 0);
    _extraInfo.reset();
}

float Mission::GetProgressValue() const {
    return static_cast<float>(GetProgress()) / static_cast<float>(GetTargetValue());
}

std::string Mission::GetProgressStr() const {
    return StringUtility::FormatNumberStringWithComma(GetProgress()) + "/" +
        StringUtility::FormatNumberStringWithComma(GetTargetValue());
}

// A mission without an unlock condition may open at once, and one without a count condition counts
// every moment. HasUnlockType answers false in that case.
bool Mission::ShouldUnlockMission(const IsMissionFinish& isFinish) const {
    return !_unlockHandler || _unlockHandler->ShouldUnlockMission(isFinish);
}

bool Mission::ShouldCountMission(const PlayedMoment& moment) const {
    return !_countHandler || _countHandler->ShouldCountMission(moment);
}

bool Mission::HasUnlockType(MissionUnlockType type) const {
    return _unlockHandler && _unlockHandler->HasUnlockType(type);
}

// The id lies above the state and the state above the progress. Nothing is masked here, so the
// progress must fit below StateOffset or it would spill into the state.
void Mission::Write(MissionState state, std::uint64_t progress) {
    _value = static_cast<std::uint64_t>(_data.Id) << IdOffset |
        static_cast<std::uint64_t>(state) << StateOffset | progress;
}

// SpinParam marks a spin; other calls add progress. With a limit of 10, the tenth spin is saved as
// 10. The next one exceeds the limit, so the spins and the progress start again from 0, and that
// spin is not counted. Once the mission should finish, the count stands still.
void LimitedSpinMission::AddProgress(std::uint64_t count, const std::string& parameter) {
    if (parameter != SpinParam) {
        Mission::AddProgress(count, parameter);
        return;
    }
    int spins = SpinCount();
    if (!ShouldMissionFinish() && ++spins > LimitedSpinCount()) {
        spins = 0;
        SetProgress(0);
        if (Missionchain && Missionchain->Group().FreshType() == MissionFreshType::Daily)
            MissionManager::Instance().ClearDailyMissionCost();
    }
    SetExtraInfo(TypeUtility::ConvertIntArrayToBitArray(std::array{spins}));
    // Raised even without new progress, because the number of spins left has changed too.
    Event_ProgressChanged.Raise();
}

int LimitedSpinMission::LeftSpinCount() const {
    return LimitedSpinCount() - SpinCount();
}

int LimitedSpinMission::SpinCount() const {
    // No extra info, as after FreshMissionData, means that no spin has been used.
    const std::vector<std::int32_t> saved =
        TypeUtility::ConvertBitArrayToIntArray(GetExtraInfo().value_or(std::vector<bool>()));
    return saved.empty() ? 0 : saved.front();
}

int LimitedSpinMission::LimitedSpinCount() const {
    const auto* condition = FindCountHandler<LimitedSpinCountHandler>();
    return condition ? condition->SpinCount : 0;
}

std::unique_ptr<Mission> MissionFactory::CreateMission(const MissionColumns& data) {
    // None yields null, which callers must expect. The plain kinds are listed without a default
    // label, so that a compiler that checks switches over enums can point out a new kind that is
    // not handled.
    switch (data.MissionType) {
    case MissionType::None:
        return nullptr;
    case MissionType::SpinInDifferentMachine:
        return std::make_unique<SpinInDifferentMachineMission>(data);
    case MissionType::PayAmount:
        return std::make_unique<PayAmountMission>(data);
    case MissionType::TournamentRank:
        return std::make_unique<TournamentRankMission>(data);
    case MissionType::WatchAds:
        return std::make_unique<WatchAdsMission>(data);
    case MissionType::LimitedSpin:
        return std::make_unique<LimitedSpinMission>(data);
    case MissionType::Spin:
    case MissionType::SpecialWin:
    case MissionType::Activity:
    case MissionType::HourBonus:
    case MissionType::HourBonusWheel:
    case MissionType::CostBet:
    case MissionType::PayTimes:
    case MissionType::WinAmount:
    case MissionType::WinCount:
    case MissionType::DailyBonus:
    case MissionType::Discount:
        break; // they count what they are told
    }
    return std::make_unique<Mission>(data);
}
