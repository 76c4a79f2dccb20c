#include "engine/core/Json.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "social/mail/MailActions.h"
#include "social/rules/FriendManager.h"
#include "social/rules/MailHelper.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/MailUtility.h"
#include "tests/LongRun.h"
#include "tests/kills/KilledGame.h"
#include "tests/kills/MortalServer.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <fstream>
#include <limits>
#include <random>
#include <set>

using engine::Json;

namespace {

// A player with a full mailbox. In each round the server has ten gifts for her: of friends, mails, bundles,
// notices and codes. Each is worth another power of ten, so that the digits of what she has gained tell how
// often it was paid. She fetches, takes and deletes them while replies get lost, and game and server are
// killed at any moment.
struct KilledMailReaders : KilledGame {
    static constexpr std::uint64_t kEnd = 10'000'000'000;

    KilledMailReaders() {
        ann = Begin("tablet", 5, kAnn, /*isAnn=*/true);
        SendGifts(0); // in place of those that everybody gets
        const auto game = Start();
        TakeAll(*game); // the welcome, too
        credits = game->Credits();
    }
    void SendGifts(int round) const {
        const std::string id = std::to_string(round);
        std::uint64_t worth = 1;
        const auto next = [&worth] { return std::exchange(worth, 10 * worth); };
        Json people = ReadServerFile("identities.json");
        Json& person = people["FB_1001"];
        person["Requests"] = Json::array();
        for (int regular = 1; regular <= 40; ++regular)
            person["NextGifts"][std::to_string(regular)] = std::numeric_limits<std::int64_t>::max();
        for (const char* half : {"1", "2"})
            person["Requests"].push_back(
                {{"id", id + half + "_1001"},
                 {"from", {{"name", "Bob"}, {"id", "1002"}}},
                 {"data", "{\"Credit\": " + std::to_string(next()) + "}"}});
        Json accounts = Accounts(), notices, codes;
        for (const char* half : {"1", "2"}) {
            const auto items = [&next] { return Json::array({{{"Type", "Credits"}, {"Number", next()}}}); };
            accounts[ann]["Mail"][id + half] = {{"Type", 0}, {"Msg", "{0}"}, {"Bonus", next()}};
            accounts[ann]["Bonus"].push_back({{"ID", id + half}, {"Desc", ""}, {"Items", items()}});
            notices["NoticeArray"].push_back(
                {{"NoticeId", id + half}, {"Content", ""}, {"BonusItems", items()}});
            codes[id + "_" + half] = {{"Desc", ""}, {"Items", items()}};
        }
        WriteServerFile("identities.json", people);
        WriteServerFile("accounts.json", accounts);
        WriteServerFile("notices.json", notices);
        WriteServerFile("gifts.json", codes);
    }

    // --- what she does

    static void Redeem(LivingGame& game, const std::string& code) {
        AnalysisDeepLink::Instance().DeepLink("zelvoraslots://gift?type=gift&code=" + code);
        for (int frame = 0; frame < 200; frame += !game.Frame()) { // one code after the other
        }
    }
    static std::vector<MailInfor> Gifts() {
        std::vector<MailInfor> mails = MailInfoManager::Instance().MailInfoList();
        std::erase_if(mails, [](const MailInfor& mail) { return !mail.MailTextKey.empty(); });
        return mails;
    }
    static void TakeAll(LivingGame& game) {
        MailHelper::Instance().GetAllMail();
        game.Settle();
        for (const MailInfor& mail : Gifts())
            MailActions::HandleClickMail(mail, [] {});
        UserDeviceLocalData::Instance().FriendCollectGiftNum() = 0; // it is another day
        while (const std::string* gift = GiftOfAFriend())
            FriendManager::Instance().CollectGifts({*gift});
        game.Settle();
    }
    static const std::string* GiftOfAFriend() { // null if there is none
        const FriendManager::List& gifts = FriendManager::Instance().CollectList();
        return gifts.empty() ? nullptr : &gifts.back()->RequestID;
    }
    void Delete(const MailInfor& mail) const {
        const std::uint64_t worth = mail.Bonus + MailUtility::String2MailInforExtension(mail.Message).Credits;
        std::ofstream(folder + "now/deleted", std::ios::app) << worth << '\n';
        MailActions::HandleDeleteMail(mail);
    }

    void ExpectEachOnce() {
        std::set<std::uint64_t> deleted;
        std::ifstream file(folder + "now/deleted");
        for (std::uint64_t worth = 0; file >> worth;)
            deleted.insert(worth);
        const std::uint64_t gain = LivingGame::Credits() - credits;
        EXPECT_LT(gain, kEnd);
        for (std::uint64_t worth = 1; worth < kEnd; worth *= 10) {
            const std::uint64_t times = gain / worth % 10;
            EXPECT_TRUE(times == 1 || (times == 0 && deleted.contains(worth))) << worth << " in " << gain;
            deletions += times == 0;
        }
        std::filesystem::remove(folder + "now/deleted");
        credits = LivingGame::Credits();
    }

    std::string ann;
    std::uint64_t credits = 0; // when the round began
    int deletions = 0;
};

TEST_F(KilledMailReaders, HaveEachGiftOnce) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS", 4);
    int kills = 0, serverKills = 0, round = 0;
    while (kills < wanted && !HasFailure()) {
        SendGifts(++round);
        const std::string lostReplies = LoseReplies(
            chance,
            {"/mail/get",
             "/mail/remove",
             "/bonus/get",
             "/bonus/remove",
             "/notice/get",
             "/gift/get",
             "/graph"});
        isKilledWhileStarting = chance() % 3 == 0;
        const int change = 1 + static_cast<int>(chance() % 40);
        std::mt19937 mood(chance());
        const auto act = [&](LivingGame& game) {
            for (int i = 0; i < 40; ++i) {
                const std::vector<MailInfor> gifts = Gifts();
                const unsigned wish = mood() % 10;
                if (wish == 0)
                    MailHelper::Instance().GetAllMail();
                else if (wish == 8)
                    FriendManager::Instance().Init();
                else if (const std::string* gift = GiftOfAFriend(); wish == 9 && gift)
                    FriendManager::Instance().CollectGifts({*gift});
                else if (wish == 1)
                    Redeem(game, std::to_string(round) + (mood() % 2 == 0 ? "_1" : "_2"));
                else if (wish == 2 && !gifts.empty())
                    Delete(gifts[mood() % gifts.size()]);
                else if (!gifts.empty())
                    MailActions::HandleClickMail(gifts[mood() % gifts.size()], [] {});
                for (unsigned frames = mood() % 10; frames > 0; --frames)
                    game.Frame();
            }
        };
        SCOPED_TRACE("round " + std::to_string(round) + ", change " + std::to_string(change));
        {
            const MortalServer mortal(*this, static_cast<std::uint32_t>(chance()), lostReplies);
            kills += !Play(act, change);
            serverKills += mortal.Deaths();
        }
        const auto game = Start();
        for (const char* half : {"_1", "_2"})
            Redeem(*game, std::to_string(round) + half);
        TakeAll(*game);
        ExpectEachOnce();
    }
    if (HasFailure() || wanted > 4)
        std::printf(
            "%d kills of the game and %d of the server in %d rounds, %d gifts deleted\n",
            kills,
            serverKills,
            round,
            deletions);
}

} // namespace
