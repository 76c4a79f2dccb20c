#pragma once
#include "engine/core/Enum.h"
#include "framework/SimpleSingleton.h"

#include <nlohmann/json.hpp>

#include <cstdint>
#include <string>
#include <vector>

// Which service a report is for.
ENUM(ReportChannel, Events, Profile, Trace, Attribution, Facebook, UserProperties, Crash)

struct Report {
    std::uint64_t Time; // of the game, seconds since 1970
    std::string Player; // as the game server knows him; empty until it does
    ReportChannel Channel;
    std::string Name;
    nlohmann::ordered_json Columns; // an object of texts, numbers and truth values; dates are ISO 8601
};

// What the game has to tell its services and has not yet sent. Without a server nothing is kept.
class ReportQueue : public SimpleSingleton<ReportQueue> {
public:
    void Add(ReportChannel channel, const std::string& name, nlohmann::ordered_json columns);
    std::vector<Report> Take(std::size_t limit = -1); // the oldest first

    const std::vector<Report>& Waiting() const { return _waiting; }

private:
    std::vector<Report> _waiting;
};
