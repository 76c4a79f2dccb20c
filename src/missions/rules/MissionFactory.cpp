/*
 * Turns two parallel texts of a table row, the kinds and their parameters, into objects that later
 * decide whether a mission counts or unlocks. ForEach cuts both texts and reads each kind as an
 * enum; the enum's type picks the overload of Make that builds the condition. The two public
 * functions gather the results in one handler, which owns them. An exception from a condition's
 * constructor passes through here, and nothing half-built is returned.
 */
#include "missions/rules/MissionFactory.h"

#include "utility/StringParsing.h"

namespace {

// Null means that there is nothing to ask. ForEach leaves such a kind out, and the other
// conditions of the mission still hold.
std::unique_ptr<MissionCountHandlerBase> Make(MissionCountType type, const std::string& parameter) {
    switch (type) {
    case MissionCountType::AppointMachine:
        return std::make_unique<AppointMachineCountHandler>(parameter);
    case MissionCountType::MoreBet:
        return std::make_unique<MoreBetCountHandler>(parameter);
    case MissionCountType::LessBet:
        return std::make_unique<LessBetCountHandler>(parameter);
    case MissionCountType::SpecialWin:
        return std::make_unique<SpecialWinCountHandler>(parameter);
    case MissionCountType::TournamentRank:
        return std::make_unique<TournamentRankCountHandler>(parameter);
    case MissionCountType::LimitedSpin:
        return std::make_unique<LimitedSpinCountHandler>(parameter);
    case MissionCountType::None:
    case MissionCountType::SmallGame:
        break;
    }
    return nullptr;
}

// Unlike the overload for counting this gives no null: a kind without a class of its own enters
// the list as the base, with its type.
std::unique_ptr<MissionUnlockHandlerBase> Make(MissionUnlockType type, const std::string& parameter) {
    switch (type) {
    case MissionUnlockType::PreMission:
        return std::make_unique<PreMissionFinishUnlockHandler>(parameter);
    case MissionUnlockType::Time:
        return std::make_unique<TimeMissionUnlockHandler>(parameter);
    case MissionUnlockType::VipLevel:
        return std::make_unique<VipMissionUnlockHandler>(parameter);
    case MissionUnlockType::PreMissionNotComplete:
        return std::make_unique<PreMissionNotFinishUnlockHandler>(parameter);
    case MissionUnlockType::MissionScore:
        break; // holds always
    }
    return std::make_unique<MissionUnlockHandlerBase>(type);
}

// Calls add with each condition. The shorter of the two lists decides; an unknown kind is the one of value 0.
template <class Type, class Add>
void ForEach(const std::string& kinds, const std::string& parameters, Add add) {
    // With kinds "MoreBet;SpecialWin" and the parameter "500" just MoreBet is made.
    const std::vector<std::string> types = StringUtility::Split(kinds, ';');
    const std::vector<std::string> values = StringUtility::Split(parameters, ';');
    for (std::size_t i = 0; i < std::min(types.size(), values.size()); ++i) {
        if (auto handler = Make(TypeUtility::GetEnumFromString<Type>(types[i]), values[i]))
            add(std::move(handler));
    }
}

} // namespace

std::unique_ptr<MissionCountHandler>
MissionFactory::CreateCountHandler(const std::string& kinds, const std::string& parameters) {
    if (kinds.empty())
        return nullptr;
    // If none of the kinds makes a condition, the handler is still returned, empty, and accepts
    // everything.
    auto all = std::make_unique<MissionCountHandler>();
    ForEach<MissionCountType>(
        kinds, parameters, [&](auto handler) { all->AddCountHandlers(std::move(handler)); });
    return all;
}

std::unique_ptr<MissionUnlockHandler>
MissionFactory::CreateUnlockHandler(const std::string& kinds, const std::string& parameters) {
    if (kinds.empty())
        return nullptr;
    auto all = std::make_unique<MissionUnlockHandler>();
    ForEach<MissionUnlockType>(
        kinds, parameters, [&](auto handler) { all->AddUnlockHandlers(std::move(handler)); });
    return all;
}
