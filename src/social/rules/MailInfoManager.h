#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"
#include "userdata/MailInfor.h"

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

enum class MailServerFunction;
struct LoadSceneFinishedEvent;
struct LoginBonusEvent;
struct RealRTPCalculateLuckyModeEvent;
struct UserDataLoadEvent;

// The player's mailbox, which is part of the records. The newest kinds of mail come first. There is one mail
// of each key and origin; what was paid or deleted doesn't come back, however often the server sends it.
// Whoever shows the list hears of each change: only loading an account writes it past this class.
class MailInfoManager : public SimpleSingleton<MailInfoManager> {
public:
    void Init(); // once those are there who make mails when it has been loaded
    engine::Event<> LoadMailSuccess;

    const std::vector<MailInfor>& MailInfoList() const;
    const MailInfor* GetMailInfo(std::string_view majorKey) const; // null if there is none
    bool HasMailOfType(std::string_view type) const;
    int GetNotReadedMailNum() const;

    bool AddMailInfo(const MailInfor& mail); // false if it is there already. Saved with the next save
    bool AddMailInfoAndSave(const MailInfor& mail);
    void AddMailInfoIgnoreDuplicate(const MailInfor& mail); // beside others of its key; not saved at once
    void AddLocalMail(std::optional<MailInfor> mail) {      // if there is one
        if (mail)
            AddMailInfo(*mail);
    }
    void SendLocalNotificationRewardMail();
    void SendPassFinalRewardMail(std::uint64_t credits); // beside those of an earlier season that still wait
    // The gift of a campaign's link, once for each. False if there is none.
    bool TryAddDeepLinkMail();

    void MarkRead(const MailInfor& mail);
    void GetReward(const MailInfor& mail); // pays and removes it
    void AddFeedBackMailCredits();         // the player has written to us
    // Each way out of the mailbox. Saves it if something goes.
    void RemoveMails(const std::function<bool(const MailInfor&)>& isOver);
    void RemoveMailInfo(const MailInfor& mail); // one, if there are several like it
    void RemoveMailByType(std::string_view type);
    void RemoveReadedBounsMail(); // read ones, for which nothing is left to be done

    // Of what one function fetches the server has only these left. Saves them all.
    void ConfirmMissing(MailServerFunction function, const std::vector<std::string>& ids);

private:
    std::vector<MailInfor>& Mails();
    std::vector<MailInfor>::iterator Find(const MailInfor& mail);
    void OnUserDataLoad(const UserDataLoadEvent&) { LoadMailList(); }
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void OnLoginBonus(const LoginBonusEvent& event);
    void OnRealRTPCalculate(const RealRTPCalculateLuckyModeEvent&);
    void TryAddRewardAdMail(bool isDue); // if the player may watch its video now
    void LoadMailList();
    void Changed(bool save);

    bool _hasStarted = false; // before, the login may still bring another account
};
