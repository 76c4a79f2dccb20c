// contenttool build    packs the content of the game into content/ beside this program
#include "Assets.h"
#include "Files.h"
#include "engine/core/Bundle.h"

#include <cstdio>
#include <filesystem>

namespace {

void Build(const content::Folders& folders, const std::string& out) {
    std::vector<std::string> problems;
    std::map<std::string, std::string> assets;
    for (const auto& [resource, file] : content::FindAssets(folders, problems)) {
        if (std::optional<std::string> data = content::ReadFile(file))
            assets[resource] = std::move(*data);
        else
            problems.push_back(file + " cannot be read");
    }
    for (const std::string& problem : problems)
        std::fprintf(stderr, "%s\n", problem.c_str());
    content::WriteFile(out + "/resources.bundle", engine::Bundle::Pack(assets));
}

} // namespace

int main(int argumentCount, char** arguments) {
    if (argumentCount != 2 || arguments[1] != std::string("build")) {
        std::fprintf(stderr, "usage: %s build\n", arguments[0]);
        return 1;
    }
    const std::string project = SOURCE_FOLDER;
    const auto out = std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
    Build({project + "/content", project, project + "/build/cache"}, out);
}
