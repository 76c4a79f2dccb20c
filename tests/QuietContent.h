#pragma once
#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "tables/ActivityData.h"
#include "tests/TestContent.h"

#include <unistd.h>

#include <filesystem>
#include <string>

// What the server offers to download, without any timed event: which are open depends on the day of the test.
inline const std::string& QuietContent() {
    static const struct Folder {
        Folder() {
            namespace fs = std::filesystem;
            const fs::path all = BUILD_FOLDER "/content/server";
            const auto link = [&](const fs::path& folder) {
                fs::create_directories(path / folder);
                for (const auto& entry : fs::directory_iterator(all / folder))
                    fs::create_symlink(entry.path(), path / folder / entry.path().filename());
            };
            const fs::path events = "events/Android", schedule = events / "new_activitysetting";
            link("");
            fs::remove(path / "events");
            link(events);
            fs::remove(path / schedule);
            const std::string sheet = "excels/activities/activitiessetting_activity.tsv";
            engine::ReplaceFile(path / schedule, engine::Bundle::Pack({{sheet, TableOf<ActivityData>({})}}));
        }
        ~Folder() { std::filesystem::remove_all(path); }

        const std::string path =
            std::filesystem::temp_directory_path() / ("zelvora-quiet-" + std::to_string(getpid()));
    } folder;
    return folder.path;
}
