#include "userdata/UserDataBase.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/RecordFiles.h"

#include <zlib.h>

#include <algorithm>
#include <sstream>

// Begins with a checksum of the rest, the number of the save and its revision. Each further line is a value,
// and empty ones fill the file.
struct UserDataBase::Copy {
    int place = 0; // among the copies of the record
    std::int64_t number = 0;
    int revision = 0;
    std::string values;
};

namespace {

std::string PathOf(const std::string& fileName) {
    return engine::World::Current().application.dataFolder + "/" + fileName;
}

std::string Checksum(const std::string& text) {
    const auto bytes = reinterpret_cast<const Bytef*>(text.data());
    return std::to_string(crc32(0, bytes, static_cast<uInt>(text.size())));
}

} // namespace

UserDataBase::UserDataBase(std::string name) : _name(std::move(name)) {}
UserDataBase::~UserDataBase() = default;

std::vector<UserDataBase::Copy> UserDataBase::ReadCopies(const std::string& fileName) {
    std::vector<Copy> copies;
    for (int place = 0; place < RecordFiles::kCopies; ++place) {
        std::optional<std::string> file = RecordFiles::Read(PathOf(fileName), place);
        if (!file)
            continue;
        file->resize(file->find_last_not_of('\n') + 1);
        file->push_back('\n');
        const std::size_t blank = file->find(' '), line = file->find('\n');
        if (blank > line || file->substr(0, blank) != Checksum(file->substr(blank))) {
            engine::LogWarning("copy ", place, " of ", fileName, " is damaged");
            continue;
        }
        Copy& copy = copies.emplace_back(Copy{.place = place, .values = file->substr(line + 1)});
        std::istringstream(file->substr(blank, line - blank)) >> copy.number >> copy.revision;
    }
    // Older versions have written one save twice, the second time into the first place.
    std::ranges::stable_sort(copies, std::ranges::greater(), [](const Copy& copy) {
        return std::pair(copy.number, copy.revision);
    });
    return copies;
}

bool UserDataBase::Load() {
    std::vector<Copy> copies = ReadCopies(GetFileName());
    HasDataFile = !copies.empty();
    if (!HasDataFile)
        copies.emplace_back();
    _highestNumber = copies.front().number;
    if (!PartnerFileName().empty()) {
        const std::vector<Copy> others = ReadCopies(PartnerFileName());
        const auto partnerOf = [&](const Copy& copy) {
            return std::ranges::find(others, copy.number, &Copy::number);
        };
        // If nothing fits, each record has what is newest.
        std::ranges::stable_sort(copies, std::ranges::greater(), [&](const Copy& copy) {
            return partnerOf(copy) != others.end();
        });
        if (const auto partner = partnerOf(copies.front()); partner != others.end())
            RecordFiles::Instance().Use(PathOf(PartnerFileName()), partner->place);
    }
    const Copy& copy = copies.front();
    if (HasDataFile)
        RecordFiles::Instance().Use(PathOf(GetFileName()), copy.place);
    _hasFailed = false;
    _number = copy.number;
    _revision = copy.revision;
    _unknown.clear();
    std::istringstream lines(copy.values);
    for (std::string tag, text; lines >> tag && std::getline(lines, text);)
        _unknown[tag] = text;
    for (SavedBase* field : _fields) {
        const auto line = _unknown.find(field->_tag);
        field->Read(line == _unknown.end() ? nullptr : &line->second);
        _unknown.erase(field->_tag);
    }
    OnLoad();
    return HasDataFile;
}

void UserDataBase::Open() {
    Load();
    SaveWithoutPartner();
}

void UserDataBase::SaveAll(const std::vector<UserDataBase*>& records) {
    if (!std::ranges::all_of(records, &UserDataBase::CanWrite))
        return;
    std::int64_t number = 0;
    for (const UserDataBase* record : records)
        number = std::max(number, record->_highestNumber + 1);
    bool areWritten = true;
    std::vector<std::string> paths;
    for (UserDataBase* record : records) {
        record->RefreshTexts();
        record->_highestNumber = number;
        const std::string& path = paths.emplace_back(PathOf(record->GetFileName()));
        areWritten = areWritten && RecordFiles::Instance().Write(path, record->Content(number, 0));
    }
    for (UserDataBase* record : records) {
        record->_isWritten = areWritten;
        record->_hasFailed = !areWritten && records.size() > 1;
        if (areWritten) {
            record->_number = number;
            record->_revision = 0;
        }
    }
    if (areWritten)
        RecordFiles::Instance().Keep(paths);
}

void UserDataBase::Rewrite() {
    if (!CanWrite())
        return;
    const std::string path = PathOf(GetFileName());
    _isWritten = !_hasFailed && RecordFiles::Instance().Write(path, Content(_number, _revision + 1));
    if (!_isWritten)
        return;
    ++_revision;
    RecordFiles::Instance().Keep({path});
}

void UserDataBase::SaveWithoutPartner() {
    RefreshTexts();
    Rewrite();
}

void UserDataBase::RefreshTexts() {
    for (SavedBase* field : _fields)
        field->RefreshText();
}

std::string UserDataBase::Content(std::int64_t number, int revision) const {
    std::string content = " " + std::to_string(number) + " " + std::to_string(revision) + "\n";
    for (const SavedBase* field : _fields)
        content.append(field->_tag).append(" ").append(field->_text).append("\n");
    for (const auto& [tag, text] : _unknown)
        content.append(tag).append(text).append("\n");
    return Checksum(content) + content;
}

bool UserDataBase::SaveTogetherForFirstLoad(UserDataBase& record, UserDataBase& partner) {
    const std::int64_t number = std::max(record._highestNumber, partner._highestNumber) + 1;
    for (UserDataBase* each : {&record, &partner}) {
        each->RefreshTexts();
        if (!RecordFiles::WriteForFirstUse(PathOf(each->GetFileName()), each->Content(number, 0)))
            return false;
    }
    return true;
}

void UserDataBase::DeleteFile() {
    RecordFiles::Instance().Remove(PathOf(GetFileName()));
    _haveDeleted = true;
}

std::function<DateTime()> UserDataBase::Ago(TimeSpan time) {
    return [time] { return NetworkTimeHelper::Instance().GetNowTime() - time; };
}

SavedBase::SavedBase(UserDataBase& record, const char* tag) : _record(record), _tag(tag) {
    record._fields.push_back(this);
}

void SavedBase::SaveAlone() {
    RefreshText();
    _record.Rewrite();
}
