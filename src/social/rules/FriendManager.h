#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"
#include "userdata/FriendData.h"

#include <nlohmann/json_fwd.hpp>

#include <memory>
#include <set>
#include <vector>

struct EnterMainMapSceneEvent;
struct FacebookResult;
struct UserDataLoadEvent;

// The player's friends on Facebook, and the gifts that they send each other: a request whose data tells what
// it brings. Gifts are fetched in the lobby, the friends when their window asks for them, both once in a run;
// after a change of account they are fetched anew. A gift is paid and marked in one save, and only then does
// Facebook hear that its request can go. If that gets lost, the next start says it again.
class FriendManager : public SimpleSingleton<FriendManager> {
public:
    FriendManager();

    void Init(); // asks for both lists, once a second until they are there

    using List = std::vector<std::shared_ptr<FriendData>>; // their levels may follow later
    const List& SendList() const { return _send.friends; }
    const List& CollectList() const { return _collect.friends; }     // waiting gifts, each with its sender
    bool HasAllFriends() const { return _hasAllFriends; }            // both were asked for
    engine::Event<> SendScrollViewHandler, CollectScrollViewHandler; // that list is there, or has changed

    static int SendMax(); // a day
    static int SendLeft();
    static int CollectMax();
    static int CollectLeft();
    static bool IsSentToday(const FriendData& data);

    // One request to those who haven't got a gift today; if they are more than are left, to the last of them.
    // Calls back when Facebook has answered.
    void SendGift(const std::vector<std::string>& friendIds, Callback<> end);
    // Pays those gifts, as many as are left today, and answers with their credits. They leave the list.
    std::uint64_t CollectGifts(const std::vector<std::string>& requestIds);

private:
    struct FriendList {
        List friends;
        bool isFetched = false;
    };
    void OnUserDataLoad(const UserDataLoadEvent&);
    void OnEnterMainMapScene(const EnterMainMapSceneEvent&) { FetchGifts(); }
    void FetchGifts();
    engine::Step InitFriends();
    engine::Step InitSendFriends();
    engine::Step InitCollectFriends();
    engine::Step GetInfoFromServer();
    void UpdateLevels(const nlohmann::ordered_json& reply);
    void OnGiftsSent(const FacebookResult& result);
    void SaveFriendList() const;

    FriendList _send, _collect;
    bool _hasAllFriends = false;
    int _serverRetries = 0;
    std::set<std::string> _receivers; // of gifts that are on their way to Facebook
    engine::StepHandle _pass, _gifts;
    engine::StepHost _steps;
};
