#include "shell/tester/NeedTestFunction.h"

#include "events/CreditsEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/UserLevelSystem.h"
#include "lobby/rules/VIPSystem.h"
#include "userdata/CreditsManager.h"
#include "utility/NumberText.h"

#include <string_view>

namespace {

template <class Number>
std::optional<Number> ReadNumber(const std::string& argument) {
    const auto number = NumberText::Read<Number>(argument);
    if (!number)
        LogUtility::Log("not a number that this command takes: ", argument);
    return number;
}

void AddVIP(const std::string& points) {
    if (const auto number = ReadNumber<int>(points))
        VIPSystem::Instance().AddVIPPoint(*number, /*save=*/true);
}

void AddLevelXP(const std::string& points) {
    if (const auto number = ReadNumber<std::int64_t>(points))
        UserLevelSystem::Instance().AddLevelXP(*number, /*save=*/true);
}

void AddCoins(const std::string& amount) {
    const auto number = ReadNumber<std::uint64_t>(amount);
    if (!number)
        return;
    CreditsManager::Instance().AddCredits(*number, CreditsChangeSource::Pay);
    TovrelEventManager::instance().Raise(CoinTextTickEvent{1, -1});
}

struct Command {
    std::string_view name;
    void (*run)(const std::string& argument);
};
constexpr Command kCommands[] = {
    {"AddVIP", AddVIP},
    {"AddLevelXP", AddLevelXP},
    {"AddCoins", AddCoins},
};

} // namespace

bool NeedTestFunction::Run(const std::string& command, const std::string& argument) {
    const auto* found = std::ranges::find(kCommands, command, &Command::name);
    if (found == std::end(kCommands))
        return false;
    found->run(argument);
    return true;
}
