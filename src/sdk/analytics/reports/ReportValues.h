#pragma once
#include <cstdint>
#include <string>

class UserBasicData;
enum class UserSocialState;

// What reports of several subjects tell.
namespace ReportValues {

const UserBasicData& User();
std::string UserId();
std::string Level();
int TotalSpins();
std::string UnlockedMachines(); // how many
double DaysSinceRegistration();
std::string IdAt(UserSocialState service); // empty unless the player has logged in with it
std::string TrueOrFalse(bool value);
std::string OneOrZero(bool value);

// What has been reported so far, by its place in UserBasicData::AnalysisData. Counters have seven bits and
// stop before they are full.
constexpr int kLoginTimesOffset = 11, kWatchADTimesOffset = 18;
std::uint32_t GetBlockNumber(int offset);
void AddBlockNumber(int offset, std::uint32_t most);

// Single bits: what is reported once.
constexpr int kHasPaidMuch = 0, kIsUpStayShopStageOne = 1, kIsUpStayShopStageTwo = 2;
bool IsUploadStage(int offset);
void SetUploadRecordData(int offset);

} // namespace ReportValues
