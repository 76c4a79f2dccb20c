#pragma once
#include <nlohmann/json_fwd.hpp>

#include <cstdint>
#include <string>

enum class MailState {
    WaitingConfirm, // the server may still have it
    DoneConfirm,    // delivered, unread
    Readed,
};

// A message in the player's mailbox.
struct MailInfor {
    std::string Title, Message;
    std::uint64_t Bonus = 0; // credits; of a discount's mail, the discount's id
    std::string Type;        // its kind, a number
    MailState State = MailState::WaitingConfirm;
    std::string MailTextKey; // of its row in the table of texts
    std::string MajorKey;    // what tells it from others

    std::string Id() const;     // no two different ones have the same, but those that come again and again
    bool IsOfOneDevice() const; // others are made wherever the player's data is
    bool IsKept() const;        // from one run to the next; others are made anew where they apply

    friend bool operator==(const MailInfor&, const MailInfor&) = default;
    friend void to_json(nlohmann::ordered_json& json, const MailInfor& mail);
    friend void from_json(const nlohmann::ordered_json& json, MailInfor& mail);
};
