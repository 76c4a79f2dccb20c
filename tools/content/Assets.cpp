/*
 * Gathers the resources of the game into a map from resource path to file, and reads them through
 * that map. FindAssets takes the designers' folders, the schema and foreign files, then has Python
 * programs make pictures and sounds where their inputs have changed. Entries without a file are
 * dropped before the last steps work on the map. Mistakes do not stop the search: they collect in
 * one list of problems, so a caller sees them together.
 */
#include "tools/content/Assets.h"

#include "config/Schema.h"
#include "engine/core/Files.h"
#include "tools/content/CardPictures.h"
#include "tools/content/Files.h"
#include "tools/content/PreparedSpins.h"
#include "tools/content/Scramble.h"

#include <cstdio>
#include <filesystem>
#include <future>
#include <sstream>

namespace fs = std::filesystem;

namespace content {
namespace {

// Where the files of a folder are found in the game.
constexpr struct {
    const char* folder;
    const char* ending;
    // Goes before the path within the folder: workbooks/Game/A.tsv becomes Excels/Game/A.tsv.
    const char* resources;
} kFolders[] = {
    {"clips", ".anim.json", ""},
    {"texts", ".txt", ""},
    {"views", ".json", ""},
    {"workbooks", ".tsv", "Excels/"},
};

// What other people made. Their licences go with the game, as docs/content.md tells.
constexpr struct {
    const char* resource;
    const char* file; // from the project's folder
} kForeign[] = {
    {"Fonts/DejaVuSans.ttf", "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf"},
    {"Fonts/DroidSansFallback.ttf", "/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf"},
    {"Fonts/Fredoka.woff2", "node_modules/@fontsource/fredoka/files/fredoka-latin-600-normal.woff2"},
    {"Fonts/FredokaExt.woff2", "node_modules/@fontsource/fredoka/files/fredoka-latin-ext-600-normal.woff2"},
    {"Fonts/LilitaOne.woff2", "node_modules/@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2"},
    {"Fonts/LilitaOneExt.woff2",
     "node_modules/@fontsource/lilita-one/files/lilita-one-latin-ext-400-normal.woff2"},
    {"Fonts/NotoSans.ttf", "/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf"},
    {"Fonts/NotoSansDevanagari.ttf", "/usr/share/fonts/truetype/noto/NotoSansDevanagari-Bold.ttf"},
    {"Fonts/NotoSansThai.ttf", "/usr/share/fonts/truetype/noto/NotoSansThai-Bold.ttf"},
    {"Licences/DejaVu.txt", "/usr/share/doc/fonts-dejavu-core/copyright"},
    {"Licences/DroidFonts.txt", "/usr/share/doc/fonts-droid-fallback/copyright"},
    {"Licences/Fredoka.txt", "node_modules/@fontsource/fredoka/LICENSE"},
    {"Licences/LilitaOne.txt", "node_modules/@fontsource/lilita-one/LICENSE"},
    {"Licences/NotoEmoji.txt", "/usr/share/common-licenses/Apache-2.0"},
    {"Licences/NotoSans.txt", "/usr/share/doc/fonts-noto-core/copyright"},
    {"Licences/Soundfont.txt", "/usr/share/doc/musescore-general-soundfont-small/copyright"},
};

// Programs that make resources from a folder of the content. They name all mistakes, one a line.
constexpr struct {
    const char* source;
    const char* tool;
    const char* program;
    const char* variable; // tells the program where the source is
} kMakers[] = {
    {"art", "tools/art", "art.py", "ART_SOURCE"},
    {"sound", "tools/sound", "sounds.py", "SOUND_SOURCE"},
};

using Problems = std::vector<std::string>;

// The first file keeps the resource, since emplace does not overwrite. The second one is only
// reported, with the name of the first.
void Add(Assets& assets, const std::string& resource, const std::string& file, Problems& problems) {
    const auto [place, isNew] = assets.emplace(resource, file);
    if (!isNew)
        problems.push_back(file + ": " + place->second + " is the same resource");
}

// What the program says if it fails; nothing if all went well.
std::string Run(const std::string& command) {
    std::string output;
    std::FILE* pipe = popen((command + " 2>&1").c_str(), "r");
    char part[4096];
    while (const std::size_t length = std::fread(part, 1, sizeof part, pipe))
        output.append(part, length);
    // pclose waits for the program and gives its status. What a successful program prints is
    // dropped, so its warnings do not count as mistakes.
    return pclose(pipe) == 0 ? "" : output + '\n';
}

// The program's mistakes.
Problems Make(const auto& maker, const Folders& folders, const std::string& out, const std::string& notYet) {
    const std::string source = folders.content + "/" + maker.source;
    const std::string tool = folders.project + "/" + maker.tool;
    // The tool and the package lock count as well as the source, so a changed program makes its
    // files again even if no picture or sound was edited.
    const std::string inputs =
        Fingerprint(source) + Fingerprint(tool) + Fingerprint(folders.project + "/package-lock.json");
    // The mark lies beside the folder and not in it, so ListFiles does not take it for a resource.
    if (engine::ReadFile(out + ".made") == inputs)
        return {};
    std::printf("Making what has changed in %s\n", source.c_str());
    std::fflush(stdout);
    fs::remove(out + ".made"); // a program that is broken off leaves a mixture
    // Debian's Python has the packages; another one may come first in the path.
    std::istringstream lines(
        Run(maker.variable + ("='" + source) + "' /usr/bin/python3 -B '" + tool + "/" + maker.program +
            "' '" + out + "' --not-yet '" + notYet + "'"));
    Problems mistakes;
    for (std::string line; std::getline(lines, line);) {
        if (!line.empty())
            mistakes.push_back(line);
    }
    // Written only after a full run without mistakes. If something was put off, a mark would make
    // the next run skip it.
    if (mistakes.empty() && notYet.empty())
        WriteFile(out + ".made", inputs);
    return mistakes;
}

// The programs run side by side: each has a long last picture or piece of music.
void MakeAssets(const Folders& folders, Assets& assets, Problems& problems, const std::string& notYet) {
    std::vector<std::pair<std::string, std::future<Problems>>> results;
    for (const auto& maker : kMakers) {
        // The task gets its own copy, since this string ends with its turn of the loop while the
        // task may still run.
        const std::string out = folders.made + "/" + maker.source;
        if (fs::exists(folders.content + "/" + maker.source))
            results.emplace_back(
                out, std::async(std::launch::async, [&, out] { return Make(maker, folders, out, notYet); }));
    }
    // Waiting in the order of kMakers keeps the order of problems the same however long each
    // program takes. Only this thread changes assets and problems, so they need no lock. Files are
    // listed after get, when the program has ended.
    for (auto& [out, mistakes] : results) {
        std::ranges::move(mistakes.get(), std::back_inserter(problems));
        for (const std::string& path : ListFiles(out))
            Add(assets, path, out + "/" + path, problems);
    }
}

} // namespace

Assets FindAssets(const Folders& folders, Problems& problems, const std::string& notYet) {
    Assets assets;
    for (const auto& [folder, ending, resources] : kFolders) {
        const std::string top = folders.content + "/" + folder;
        for (const std::string& path : ListFiles(top)) {
            if (path.ends_with(ending))
                Add(assets, resources + path, top + "/" + path, problems);
            else
                problems.push_back(top + "/" + path + ": this folder is for " + ending + " files");
        }
    }
    Add(assets, Schema::kPath, folders.content + "/schema.txt", problems);
    // Joining with an absolute path gives that path alone, so /usr/share files are taken from the
    // system and node_modules from the project.
    for (const auto& [resource, file] : kForeign)
        Add(assets, resource, (fs::path(folders.project) / file).string(), problems);
    MakeAssets(folders, assets, problems, notYet);

    // Done before the steps below, so that they start from files that exist.
    std::erase_if(assets, [&](const auto& asset) {
        const bool isMissing = !fs::exists(asset.second);
        if (isMissing)
            problems.push_back(asset.second + ": there is no such file");
        return isMissing;
    });
    ScrambleTables(folders, assets, problems);
    LinkCardPictures(folders, assets, problems);
    PrepareSpins(folders, assets, problems);
    // A live update looks resources up in lower case.
    Assets lowerCase;
    // This map only serves to find clashes: Fonts/A.ttf and fonts/a.ttf would both become
    // fonts/a.ttf and be reported. The assets returned keep their case.
    for (const auto& [resource, file] : assets)
        Add(lowerCase, engine::ToLower(resource), file, problems);
    return assets;
}

// The function owns its map, so it may outlive the caller's. It calls ReadFile at each request and
// holds no contents itself; an unknown path gives nothing.
engine::Content::Reader ReaderOf(Assets assets) {
    return [assets = std::move(assets)](const std::string& path) -> std::optional<std::string> {
        const auto asset = assets.find(path);
        return asset == assets.end() ? std::nullopt : engine::ReadFile(asset->second);
    };
}

} // namespace content
