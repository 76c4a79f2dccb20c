#include "engine/core/Log.h"
#include "tools/content/Build.h"
#include "tools/content/Check.h"

#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>
#include <exception>
#include <filesystem>
#include <string_view>

namespace {

constexpr const char* kHelp = R"(usage: content build|first|check [FOLDER]

  build   packs all content into the folder content/ beside this program; every build of the game does it.
          Packs nothing and fails if a table has a mistake
  first   packs only what a new game begins with; it can start while "build" makes the rest
  check   names every mistake by file and place, and fails if there is one

FOLDER is a copy of the project's folder content, to try things out.
)";

} // namespace

int main(int argumentCount, char** arguments) {
    const std::string_view command = argumentCount > 1 ? arguments[1] : "";
    if ((command != "build" && command != "first" && command != "check") || argumentCount > 3) {
        std::fputs(kHelp, stderr);
        return 2;
    }
    namespace fs = std::filesystem;
    const std::string project = SOURCE_FOLDER;
    content::Folders folders{project + "/content", project, project + "/build/cache/made"};
    if (argumentCount > 2)
        folders.content = fs::canonical(arguments[2]);

    // The game's log would tell the same mistakes again, with less about where they are.
    engine::SetLogSink([](engine::LogLevel, const std::string&) {});
    std::vector<std::string> problems;
    try {
        // Builds of several kinds and checks share what is made. The end of the program opens the lock.
        fs::create_directories(folders.made);
        const int lock = open((folders.made + "/lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666);
        const std::string out = fs::canonical("/proc/self/exe").parent_path() / "content";
        if (flock(lock, LOCK_EX | LOCK_NB) != 0) {
            if (command == "first" && content::HasFirst(out))
                return 0; // somebody makes the rest
            flock(lock, LOCK_EX);
        }
        if (command == "check")
            problems = content::Check(folders);
        else if (command == "first")
            content::BuildFirst(folders, out);
        else
            content::Build(folders, out, problems);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    for (const std::string& problem : problems)
        std::fprintf(stderr, "%s\n", problem.c_str());
    return !problems.empty();
}
