/*
 * Reports what the player does in the club, with gifts, tournaments, challenges and mail, along
 * with named error events. Most methods map their arguments straight to columns and send them at
 * once, with no state of their own. Where a value needs work first, it is derived on the spot:
 * times are put into ISO form, bonus texts are read as numbers, and mail columns depend on where
 * the reward is stored. Gift reports take the player's Facebook id from the shared report values,
 * which is empty without such a login.
 */
#include "core/spin/CoreConfig.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "social/rules/MailUtility.h"
#include "userdata/MailInfor.h"
#include "userdata/UserSocial.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

using namespace ReportValues;

namespace {

// Puts a T where the first space was, between date and time. The converted text must contain a
// space, because the position found is used as an index without a check.
std::string ToIso(DateTime date) {
    std::string text = TimeUtility::ConvertDateTime2String(date);
    text[text.find(' ')] = 'T';
    return text;
}

// Sending and collecting a gift share these columns and differ only in the event name. As a free
// function it has to reach Report through the manager's instance.
void ReportGift(const std::string& name, int credits, int creditsDailySum) {
    AnalysisManager::Instance().Report(
        name,
        {{"str0", IdAt(UserSocialState::Facebook)}, {"integer0", credits}, {"integer1", creditsDailySum}});
}

} // namespace

void AnalysisManager::GainClubPoints(int points, const std::string& getWay) {
    Report("GainClubPoints", {{"str0", getWay}, {"integer0", points}});
}

void AnalysisManager::GainClubExpeirenceCard(const std::string& getWay, int days) {
    Report("GainClubExperienceCard", {{"str0", getWay}, {"integer0", days}});
}

void AnalysisManager::ClubStart(std::uint64_t leftSecond) {
    Report("ClubStart", {{"integer1", leftSecond}});
}

void AnalysisManager::ClubEnd() {
    Report("ClubEnd");
}

void AnalysisManager::ClubCashBack(std::uint64_t credits, int points) {
    Report("ClubCashBack", {{"integer0", credits}, {"integer1", points}});
}

// Reports a club reward together with two clocks, the network time and the device time, and
// whether they agree.
void AnalysisManager::GetRewardAboutClub(const std::string& type, int value) {
    // Five minutes in either direction, limit included: a device 300 seconds behind gives "True",
    // one 301 seconds ahead gives "False".
    constexpr TimeSpan kTolerance = std::chrono::seconds(300);
    // Both times are read once, before the report is built, so the verdict in str4 is about the
    // same two values that str2 and str3 show.
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    const DateTime device = TimeUtility::ConvertTimeStampToDate(engine::World::Current().clock.Utc() / 1000);
    Report(
        "GetRewardAboutClub",
        {{"str1", type},
         {"str2", ToIso(now)},
         {"str3", ToIso(device)},
         {"str4", TrueOrFalse(std::chrono::abs(now - device) <= kTolerance)},
         {"integer0", value}});
}

void AnalysisManager::EnterClub(const std::string& enterType) {
    Report("EnterClub", {{"str0", enterType}});
}

void AnalysisManager::SendGift(int credits, int creditsDailySum) {
    ReportGift("FB_SendGift", credits, creditsDailySum);
}

void AnalysisManager::SendGiftProcess(const std::string& process, const std::string& param) {
    Report(
        "FB_SendGiftProcess",
        {{"str0", IdAt(UserSocialState::Facebook)}, {"str1", process}, {"str2", param}});
}

void AnalysisManager::CollectGift(int credits, int creditsDailySum) {
    ReportGift("FB_ReceiveGift", credits, creditsDailySum);
}

void AnalysisManager::TournamentWinToRank(
    const std::string& machineName, const std::string& bet, int lastTime) {
    Report("TournamentWinToRank", {{"str0", machineName}, {"str1", bet}, {"integer0", lastTime}});
}

// Besides the plain reward, integer4 holds the reward multiplied by the configured factor: with a
// factor of 0.5, a reward of 1000 gives 500. The product is a float, so it may have a fraction and
// large rewards lose exactness.
void AnalysisManager::TournamentFinalRank(
    const std::string& machineName, const std::string& bet, int rank, int score, int reward, int poolcoins) {
    Report(
        "TournamentFinalRank",
        {{"str0", machineName},
         {"str1", bet},
         {"integer0", rank},
         {"integer1", score},
         {"integer2", reward},
         {"integer3", poolcoins},
         {"integer4", CoreConfig::Instance().LuckyConfig().RewardFactor * static_cast<float>(reward)}});
}

// The amount goes out twice, as the text received in str1 and as a number in integer0. Text that
// does not read as an int gives 0 there, and str1 still shows what it was.
void AnalysisManager::DailyChallengeGetBonus(
    const std::string& bonusId, const std::string& bonusAmount, const std::string& finishTaskString) {
    Report(
        "DC_GetBonus",
        {{"str0", bonusId},
         {"str1", bonusAmount},
         {"str2", finishTaskString},
         {"integer0", NumberText::Read<int>(bonusAmount).value_or(0)}});
}

void AnalysisManager::DailyChallengeFinishTask(const std::string& taskId, const std::string& taskNum) {
    Report("DC_FinishTask", {{"str0", taskId}, {"str1", taskNum}});
}

void AnalysisManager::ChallengeDayGetBonus(const std::string& id, const std::string& count) {
    Report("ChallengeDayGetNewChallenge", {{"str0", id}, {"str1", count}});
}

// The bonus is sent as text and as a number, with the same fallback to 0 as in
// DailyChallengeGetBonus.
void AnalysisManager::ChallengeDayFinishChallenge(
    const std::string& id, const std::string& bonus, const std::string& idString) {
    Report(
        "ChallengeDayFinishChallenge",
        {{"str0", id},
         {"str1", bonus},
         {"str2", idString},
         {"integer0", NumberText::Read<int>(bonus).value_or(0)}});
}

// A mail can hold its reward in its own Bonus or in the payload, and Bonus wins. A Bonus of 500
// gives integer0 500 and no integer1, whatever the payload says. With a Bonus of 0, integer0 and
// integer1 are the payload's Credits and LongLucky, even if those are 0.
void AnalysisManager::ReadMail(const MailInfor& mail, const MailInforExtension& payload) {
    engine::Json columns{
        {"str0", mail.Type}, {"str1", MailUtility::GetSystemMailTypeString(payload.SystemType)}};
    if (mail.Bonus != 0) {
        columns["integer0"] = mail.Bonus;
    } else {
        constexpr int kGift = 99;
        // Replaces the mail type set above. Only mails without a Bonus get here, so one with a
        // Bonus keeps its own type even at this priority.
        if (payload.Priority == kGift)
            columns["str0"] = "Gift";
        columns["integer0"] = payload.Credits;
        columns["integer1"] = payload.LongLucky;
    }
    ReportTable("ReadMailBox", std::move(columns));
}

void AnalysisManager::ReceiveMail(const std::string& mailStr, const std::string& sysStr) {
    Report("ReceiveMail", {{"str0", mailStr}, {"str1", sysStr}});
}

// The error type becomes part of the event name, so each type is counted as an event of its own
// and only the error text is a column.
void AnalysisManager::TrackBackError(const std::string& errorType, const std::string& error) {
    Report("ErrorEvent_" + errorType, {{"str0", error}});
}
