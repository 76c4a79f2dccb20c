#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <string>

struct EnterMainMapSceneEvent;
struct UserDataServerEvent;
enum class MailServerFunction;

// Fetches what the server has for the player: mails, bundles of gifts and notices. The server hears that they
// have arrived once they are in the file; until then it sends them again.
class MailHelper : public SimpleSingleton<MailHelper> {
public:
    void Init();
    void TryGetAllMail(); // at most once in two minutes
    void GetAllMail();
    void GetMail(MailServerFunction function);
    engine::Step GetMailNow(MailServerFunction function); // also if it is being asked already
    void TestAddMail();                                   // sends the player a mail

private:
    void OnEnterMainMapScene(const EnterMainMapSceneEvent&) { TryGetAllMail(); }
    void OnUserDataServer(const UserDataServerEvent& event);
    engine::Step GetMailIE(MailServerFunction function);
    engine::Step Call(
        MailServerFunction function,
        nlohmann::ordered_json request,
        Callback<const nlohmann::ordered_json&> onReply);
    engine::Step ProcessMail(nlohmann::ordered_json reply);
    engine::Step ProcessReward(nlohmann::ordered_json reply);
    static void ProcessBillBoard(const nlohmann::ordered_json& reply);

    engine::StepHost _steps;
    std::map<MailServerFunction, engine::StepHandle> _fetches; // by what they ask for
    std::uint64_t _lastReceiveMailTime = 0;
    std::string _account; // that was asked for last
};
