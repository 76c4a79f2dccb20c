/*
 * Supplies the values that several kinds of report share, and remembers which of them have been
 * reported. The first group reads user data, machine records and identities on each call and
 * formats them, so nothing is cached. The second packs small counters and one-time flags into the
 * single integer AnalysisData, and saves the user data after each change.
 */
#include "sdk/analytics/reports/ReportValues.h"

#include "framework/NetworkTimeHelper.h"
#include "sdk/IdentityProvider.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"

using std::to_string;

namespace ReportValues {
namespace {

// Seven bits, so a counter runs from 0 to 127. The login counter fills bits 11 to 17 and the ad
// counter bits 18 to 24, which is why the single bits start at 25.
constexpr std::uint32_t kBlockMask = 127;
constexpr int kRecordStateOffset = 25; // of the single bits

} // namespace

const UserBasicData& User() {
    return UserBasicData::Instance();
}

std::string UserId() {
    return User().UDID;
}

std::string Level() {
    return to_string(static_cast<int>(User().UserLevel().Level));
}

int TotalSpins() {
    return UserMachineData::Instance().TotalSpinCount;
}

std::string UnlockedMachines() {
    const auto& machines = UserMachineData::Instance().MachineUnlockDict.Get();
    // A machine may be in the dictionary with a false value, so its size would not do as the
    // count.
    return to_string(std::ranges::count_if(machines, [](const auto& machine) { return machine.second; }));
}

double DaysSinceRegistration() {
    using Days = std::chrono::duration<double, std::chrono::days::period>;
    // The duration is in doubles, so part days are kept: 36 hours gives 1.5.
    return Days(NetworkTimeHelper::Instance().GetNowTime() - User().RegistrationTime.Get()).count();
}

std::string IdAt(UserSocialState service) {
    const Identity* identity = IdentityProvider::Instance().Find(service);
    return identity ? identity->Id : "";
}

std::string TrueOrFalse(bool value) {
    return value ? "True" : "False";
}

std::string OneOrZero(bool value) {
    return value ? "1" : "0";
}

std::uint32_t GetBlockNumber(int offset) {
    // The shift binds tighter than the mask, so the field is moved down to bit 0 before its seven
    // bits are cut out.
    return UserBasicData::Instance().AnalysisData >> offset & kBlockMask;
}

// Adds one to a counter unless it has reached most. Keep most at 127 or below: adding to a full
// field would carry into the bits above it, so a full login counter would spill into the ad
// counter.
void AddBlockNumber(int offset, std::uint32_t most) {
    if (GetBlockNumber(offset) >= most)
        return;
    UserBasicData& user = UserBasicData::Instance();
    *user.AnalysisData += 1u << offset;
    user.Save();
}

bool IsUploadStage(int offset) {
    return UserBasicData::Instance().AnalysisData >> (kRecordStateOffset + offset) & 1;
}

// Setting a bit twice changes nothing. The offset counts from bit 25, so offset 2 sets bit 27.
void SetUploadRecordData(int offset) {
    UserBasicData& user = UserBasicData::Instance();
    *user.AnalysisData |= 1u << (kRecordStateOffset + offset);
    user.Save();
}

} // namespace ReportValues
