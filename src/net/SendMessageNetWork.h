#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"

#include <string>

// What players tell us.
namespace SendMessageNetWork {

struct Form {
    Form() = default; // no plain struct, for the sake of the step below
    std::string Title;
    std::string l1, l2, l3; // the kind of issue, its sort, and the player's own words
    std::string Email;
    std::string CurrentMachineName; // empty if none is being played
};

// Sends it with facts about the device and the account. The form may close at once; onSent is called when
// the server has it, and never if that fails.
engine::Step crFeedback(Form form, Callback<> onSent);

// Opens a letter to this address in the player's mail program. It begins with the same facts, and has room
// for the player's own words below them.
std::string GetMailLink(const std::string& address, const std::string& currentMachineName);

} // namespace SendMessageNetWork
