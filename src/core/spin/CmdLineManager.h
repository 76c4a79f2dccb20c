#pragma once
#include "core/spin/CoreDefine.h"
#include "framework/SimpleSingleton.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

class IRandomGenerator;

// Commands that a tester types, such as "win big". The spin engine asks it about the win that it has drawn.
class CmdLineManager : public SimpleSingleton<CmdLineManager> {
public:
    struct Command {
        std::string name;
        std::vector<std::string> param;
    };
    using Handler = std::function<void(const Command& command)>;

    void Start(); // knows "win" from now on
    void RegisterCommand(const std::string& name, Handler handler);
    void ProcessCMD(const std::string& line);
    static std::optional<Command> ParseCmdLine(const std::string& line); // in lower case

    // The win that was asked for. What becomes of it is not decided yet: spins stay as they were drawn.
    bool EnableForceWin() const { return _enableForceWin; }
    ::WinType WinType() const { return _winType; }
    ::NormalWinType NormalWinType() const { return _normalWinType; }
    int ForceWinResultType(int type) const { return type; }
    int ForceWin(IRandomGenerator& /*roller*/, int index) const { return index; }

private:
    void OnWin(const Command& command);

    std::map<std::string, Handler> _commands;
    bool _enableForceWin = false;
    ::WinType _winType = ::WinType::None;
    ::NormalWinType _normalWinType = ::NormalWinType::Low;
};
