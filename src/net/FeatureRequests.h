#pragma once
#include "net/NetWorkHelper.h"

ENUM(MailServerFunction, GetReward, GetMail, DeletMail, AddMail, GetBillBoard, DeleteReward)
ENUM(TournamentServerFunction, GetInfor, Report, GetReward, CheckReward)

// What the mailbox and tournaments ask the game server. Who asks is added to the members of the request.
// Callbacks as with NetWorkHelper::UniversalNetCall; offline, errorAction is called at once.

namespace MailNetWorkHelper {
engine::Step NetCall(
    MailServerFunction function,
    nlohmann::ordered_json sendDic,
    Callback<const nlohmann::ordered_json&> resultAction,
    Callback<const nlohmann::ordered_json*> errorAction);
}

namespace TournamentNetworkHelper {
engine::Step NetCall(
    TournamentServerFunction function,
    nlohmann::ordered_json sendDic,
    Callback<const nlohmann::ordered_json&> resultAction,
    Callback<const nlohmann::ordered_json*> errorAction);
}
