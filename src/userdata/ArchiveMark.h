#pragma once
#include <nlohmann/json_fwd.hpp>

#include <cstdint>
#include <set>
#include <string>

// What the player had in a copy of his data that this device has sent to the server, or taken from there.
struct ArchiveMark {
    std::string Md5;
    std::uint64_t Credits = 0, GiftCount = 0;
    std::set<std::string> Mails{}; // ids of those that waited

    friend bool operator==(const ArchiveMark&, const ArchiveMark&) = default;
    friend void to_json(nlohmann::ordered_json& json, const ArchiveMark& mark);
    friend void from_json(const nlohmann::ordered_json& json, ArchiveMark& mark);
};
