#pragma once
#include "framework/SimpleSingleton.h"

#include <array>
#include <condition_variable>
#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <utility>
#include <vector>

// The files of the player's records. Each record, named by its path, has several copies that take turns: a
// save writes over one that nobody needs any more, a hundred times as fast as making or moving a file. Needed
// are the newest, by whoever starts after a kill, and the newest that is on the disk for sure, by whoever
// starts after a power cut. A thread brings each save to the disk; only the end of the game waits for it.
class RecordFiles : public SimpleSingleton<RecordFiles> {
public:
    static constexpr int kCopies = 4;

    RecordFiles();
    ~RecordFiles() override; // with all that was kept on the disk

    // Null if there is none. It may be half of one.
    static std::optional<std::string> Read(const std::string& record, int copy);
    // With this copy the game goes on. Waits for the disk, unless it is the one that was kept last.
    void Use(const std::string& record, int copy);

    // What is written counts only once it is kept: records that belong together are all written, then kept.
    // False if the disk refuses.
    bool Write(const std::string& record, const std::string& text);
    void Keep(const std::vector<std::string>& records);
    // For a record that has no files yet. Its name stays free until somebody uses this.
    static bool WriteForFirstUse(const std::string& record, const std::string& text);

    void Remove(const std::string& record);

private:
    struct Turns {
        std::array<std::uint64_t, kCopies> kept{}; // in which save; 0: nobody needs the copy
        int written = -1;                          // the copy that was written last
    };
    static int NewestOf(const Turns& turns, std::uint64_t save); // up to that save; -1: none
    int PickUnneeded(const Turns& turns);
    void BringToDisk();

    std::map<std::string, Turns> _turns; // by record
    std::mutex _mutex;                   // for what follows
    std::condition_variable _hasChanged;
    std::vector<std::pair<std::string, int>> _waiting; // the newest copies that are not on the disk yet
    std::uint64_t _last = 1, _underWay = 1, _safe = 1; // saves: kept, on their way to the disk, and there
    bool _isEnding = false;
    std::thread _thread;
};
