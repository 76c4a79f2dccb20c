#include "shell/Options.h"

#include "utility/NumberText.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>

const char* const kHelp = R"(usage: zelvora [OPTION...]

  --data DIR        where the player's data lives; by default zelvora in the user's data folder
  --device ID       plays on another device, which the data remembers; the game server tells players by it
  --server URL      the game server
  --notice ID       starts as a tap on that reminder would; the player's notifications.json lists them
  --link URL        starts as a tap on that link would
  --size 1920x1080  of the window or of pictures taken without one, in pixels
  --script FILE     plays by itself as the file says; - is standard input. docs/playing.md has the commands
  --headless        without a window and silent; reads standard input if there is no --script
  --fast            headless, as fast as it computes instead of in real time
  --frame SECONDS   of a headless game, for long times; by default a sixtieth
  --tester          opens to scripts and players what is there for testers only
  --help
)";

namespace {

std::string DefaultDataFolder() {
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::string(folder) + "/zelvora";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/zelvora";
}

engine::Vec2 ReadSize(const std::string& text) {
    int width = 0, height = 0;
    char rest = 0;
    if (std::sscanf(text.c_str(), "%dx%d%c", &width, &height, &rest) != 2 || width < 1 || height < 1)
        throw std::runtime_error("not a size: " + text);
    return {static_cast<float>(width), static_cast<float>(height)};
}

int ReadNotice(const std::string& text) {
    const auto id = NumberText::Read<int>(text);
    if (!id)
        throw std::runtime_error("not the number of a reminder: " + text);
    return *id;
}

double ReadFrame(const std::string& text) {
    const double seconds = NumberText::Read<double>(text).value_or(0);
    if (seconds <= 0)
        throw std::runtime_error("not a length of frames: " + text);
    return seconds;
}

} // namespace

Options ReadOptions(std::span<char* const> arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view name = arguments[i];
        const auto value = [&]() -> std::string {
            if (i + 1 == arguments.size())
                throw std::runtime_error(std::string(name) + " needs a value");
            return arguments[++i];
        };
        if (name == "--data")
            options.dataFolder = value();
        else if (name == "--device")
            options.device = value();
        else if (name == "--server")
            options.serverUrl = value();
        else if (name == "--notice")
            options.notice = ReadNotice(value());
        else if (name == "--link")
            options.link = value();
        else if (name == "--size")
            options.size = ReadSize(value());
        else if (name == "--script")
            options.script = value();
        else if (name == "--headless")
            options.isHeadless = true;
        else if (name == "--fast")
            options.isHeadless = options.isFast = true;
        else if (name == "--frame")
            options.frameSeconds = ReadFrame(value());
        else if (name == "--tester")
            options.isForTesters = true;
        else if (name == "--help")
            options.wantsHelp = true;
        else
            throw std::runtime_error("no such option: " + std::string(name));
    }
    if (options.isHeadless && options.script.empty())
        options.script = "-";
    if (options.dataFolder.empty())
        options.dataFolder = DefaultDataFolder();
    if (!options.serverUrl.empty() && !options.serverUrl.ends_with('/'))
        options.serverUrl += '/';
    return options;
}
