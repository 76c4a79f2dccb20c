/*
 * Turns a typed line into a name with parameters and runs the handler registered under that name.
 * Start has to run before "win" is known. Its handler leaves the request in fields that the
 * getters hand out, where it stays until the next "win".
 */
#include "core/spin/CmdLineManager.h"

#include "framework/LogUtility.h"
#include "utility/StringParsing.h"

void CmdLineManager::Start() {
    RegisterCommand("win", [this](const Command& command) { OnWin(command); });
}

void CmdLineManager::RegisterCommand(const std::string& name, Handler handler) {
    // The handler that came first stays in force: a second one under the same name is dropped and
    // logged.
    if (!_commands.emplace(name, std::move(handler)).second)
        LogUtility::Log("CommandCache contain repeat :", name);
}

std::optional<CmdLineManager::Command> CmdLineManager::ParseCmdLine(const std::string& line) {
    if (line.empty())
        return std::nullopt;
    std::string lower = line;
    // The letter is taken as unsigned char because tolower is undefined for negative values other
    // than EOF.
    std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
    std::vector<std::string> words = StringUtility::Split(lower, ' ');
    for (std::string& word : words)
        word = NumberText::TrimSpace(std::string(word));
    // "WIN Big" becomes the name "win" with the one parameter "big".
    return Command{words[0], {words.begin() + 1, words.end()}};
}

void CmdLineManager::ProcessCMD(const std::string& line) {
    const std::optional<Command> command = ParseCmdLine(line);
    if (!command)
        return;
    const auto found = _commands.find(command->name);
    if (found == _commands.end())
        LogUtility::Log("cant process cmd , have not command name : ", command->name);
    else
        found->second(*command);
}

void CmdLineManager::OnWin(const Command& command) {
    const std::string size = command.param.empty() ? "" : command.param[0];
    _enableForceWin = !size.empty();
    // A bare "win" withdraws the request. Words other than "big" and "epic" ask for a normal win,
    // "high" and "low" among them.
    _winType = size.empty() ? ::WinType::None
        : size == "big"     ? ::WinType::Big
        : size == "epic"    ? ::WinType::Epic
                            : ::WinType::Normal;
    if (size == "high")
        _normalWinType = ::NormalWinType::High;
    if (size == "low")
        _normalWinType = ::NormalWinType::Low;
}
