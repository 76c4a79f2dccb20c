#include "userdata/RecordFiles.h"

#include "engine/core/Files.h"

#include <algorithm>
#include <filesystem>

namespace {

// Of the copies, in no order. A record that is in use has the first one.
constexpr std::array<const char*, RecordFiles::kCopies> kEndings{"", ".old", ".older", ".oldest"};

std::string FileOf(const std::string& record, int copy) {
    return record + kEndings.at(static_cast<std::size_t>(copy));
}

} // namespace

RecordFiles::RecordFiles() : _thread([this] { BringToDisk(); }) {}

RecordFiles::~RecordFiles() {
    {
        const std::lock_guard lock(_mutex);
        _isEnding = true;
    }
    _hasChanged.notify_one();
    _thread.join();
}

std::optional<std::string> RecordFiles::Read(const std::string& record, int copy) {
    return engine::ReadFile(FileOf(record, copy));
}

void RecordFiles::Use(const std::string& record, int copy) {
    Turns& turns = _turns[record];
    if (NewestOf(turns, _last) == copy)
        return;
    std::error_code error;
    if (!std::filesystem::exists(FileOf(record, 0), error)) { // this is the first use
        std::filesystem::rename(FileOf(record, copy), FileOf(record, 0), error);
        copy = 0;
    }
    engine::SyncFile(FileOf(record, copy)); // a killed game may have just written it
    turns = {.written = copy};
    turns.kept.at(static_cast<std::size_t>(copy)) = 1; // older than any save of this game
}

bool RecordFiles::Write(const std::string& record, const std::string& text) {
    Turns& turns = _turns[record];
    turns.written = PickUnneeded(turns);
    turns.kept.at(static_cast<std::size_t>(turns.written)) = 0;
    return engine::OverwriteFile(FileOf(record, turns.written), text);
}

void RecordFiles::Keep(const std::vector<std::string>& records) {
    {
        const std::lock_guard lock(_mutex);
        ++_last;
        for (const std::string& record : records) {
            Turns& turns = _turns[record];
            turns.kept.at(static_cast<std::size_t>(turns.written)) = _last;
            std::erase_if(_waiting, [&](const auto& older) { return older.first == record; });
            _waiting.emplace_back(record, turns.written);
        }
    }
    _hasChanged.notify_one();
}

bool RecordFiles::WriteForFirstUse(const std::string& record, const std::string& text) {
    const bool isWritten = engine::OverwriteFile(FileOf(record, 1), text);
    engine::SyncFile(FileOf(record, 1));
    return isWritten;
}

void RecordFiles::Remove(const std::string& record) {
    std::error_code none;
    for (int copy = 0; copy < kCopies; ++copy)
        std::filesystem::remove(FileOf(record, copy), none);
    _turns.erase(record);
}

int RecordFiles::NewestOf(const Turns& turns, std::uint64_t save) {
    int newest = -1;
    std::uint64_t kept = 0;
    for (int copy = 0; copy < kCopies; ++copy) {
        const std::uint64_t own = turns.kept.at(static_cast<std::size_t>(copy));
        if (own > kept && own <= save) {
            newest = copy;
            kept = own;
        }
    }
    return newest;
}

// What is on its way to the disk stays as well, or no copy would ever arrive while many are saved. In turn,
// or after months one might still hold what the player had then, or another player.
int RecordFiles::PickUnneeded(const Turns& turns) {
    const std::lock_guard lock(_mutex);
    const std::array needed{NewestOf(turns, _last), NewestOf(turns, _underWay), NewestOf(turns, _safe)};
    int copy = turns.written;
    do
        copy = (copy + 1) % kCopies;
    while (std::ranges::count(needed, copy) > 0);
    return copy;
}

void RecordFiles::BringToDisk() {
    std::unique_lock lock(_mutex);
    while (true) {
        _hasChanged.wait(lock, [this] { return _isEnding || !_waiting.empty(); });
        if (_waiting.empty())
            return;
        const auto copies = std::exchange(_waiting, {});
        _underWay = _last;
        lock.unlock();
        for (const auto& [record, copy] : copies)
            engine::SyncFile(FileOf(record, copy));
        lock.lock();
        _safe = _underWay;
    }
}
