#include "Assets.h"

#include "Files.h"
#include "config/Schema.h"

#include <cstdlib>
#include <filesystem>

namespace fs = std::filesystem;

namespace content {
namespace {

// Where the files of a folder are found in the game.
constexpr struct {
    const char* folder;
    const char* ending;
    const char* resources;
} kFolders[] = {
    {"clips", ".anim.json", ""},
    {"texts", ".txt", ""},
    {"views", ".json", ""},
    {"workbooks", ".tsv", "Excels/"},
};

// What other people made. The credits show all that lies in Licences/.
constexpr struct {
    const char* resource;
    const char* file; // from the project's folder
} kForeign[] = {
    {"Fonts/Fredoka.woff2", "node_modules/@fontsource/fredoka/files/fredoka-latin-600-normal.woff2"},
    {"Fonts/LilitaOne.woff2", "node_modules/@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2"},
    {"Licences/Fredoka.txt", "node_modules/@fontsource/fredoka/LICENSE"},
    {"Licences/LilitaOne.txt", "node_modules/@fontsource/lilita-one/LICENSE"},
    {"Licences/NotoEmoji.txt", "/usr/share/common-licenses/Apache-2.0"},
    {"Licences/Soundfont.txt", "/usr/share/doc/musescore-general-soundfont-small/copyright"},
};

// Programs that make resources. They keep their own caches and write into the folder given last.
constexpr struct {
    const char* name;
    const char* program;
    const char* tool;   // folder in the project
    const char* source; // folder in the content
} kMakers[] = {
    {"art", "tools/art/art.py", "tools/art", "art"},
    {"sound", "tools/sound/sounds.py", "tools/sound", "sound"},
};

void Add(
    Assets& assets,
    const std::string& resource,
    const std::string& file,
    std::vector<std::string>& problems) {
    const auto [place, isNew] = assets.emplace(resource, file);
    if (!isNew)
        problems.push_back(file + ": " + resource + " comes from " + place->second + " already");
}

} // namespace

Assets FindAssets(const Folders& folders, std::vector<std::string>& problems) {
    Assets assets;
    for (const auto& [folder, ending, resources] : kFolders) {
        const std::string top = folders.content + "/" + folder;
        for (const std::string& path : ListFiles(top)) {
            if (path.ends_with(ending))
                Add(assets, resources + path, top + "/" + path, problems);
            else
                problems.push_back(top + "/" + path + ": only " + ending + " files belong here");
        }
    }
    Add(assets, Schema::kPath, folders.content + "/schema.txt", problems);
    for (const auto& [resource, file] : kForeign)
        Add(assets, resource, (fs::path(folders.project) / file).string(), problems);

    for (const auto& maker : kMakers) {
        const std::string program = folders.project + "/" + maker.program;
        if (!fs::exists(program))
            continue;
        const std::string out = folders.cache + "/" + maker.name;
        const std::string inputs = Fingerprint(folders.project + "/" + maker.tool) +
            Fingerprint(folders.content + "/" + maker.source);
        const std::string stamp = out + ".stamp";
        if (ReadFile(stamp) != inputs) {
            if (std::system(("python3 '" + program + "' '" + out + "'").c_str()) == 0)
                WriteFile(stamp, inputs);
            else
                problems.push_back(std::string(maker.program) + " failed");
        }
        for (const std::string& path : ListFiles(out))
            Add(assets, path, out + "/" + path, problems);
    }
    return assets;
}

} // namespace content
