#include "userdata/UserDataBase.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"

#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <sstream>

// A file begins with a checksum of the rest and the number of the save. Each further line is a value.
struct UserDataBase::Copy {
    std::int64_t number;
    std::string values;
    bool isOlder;
};

namespace {

constexpr const char* kOlder = ".old"; // the copy before the last one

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

// Those that are whole, the newest first.
std::vector<UserDataBase::Copy> UserDataBase::ReadCopies(const std::string& fileName) {
    std::vector<Copy> copies;
    for (const char* ending : {"", kOlder}) {
        const std::optional<std::string> file = engine::ReadFile(PathOf(fileName) + ending);
        if (!file)
            continue;
        const std::size_t blank = file->find(' '), line = file->find('\n');
        const bool hasTwoLines = blank < line && line != file->npos;
        if (!hasTwoLines || file->substr(0, blank) != Checksum(file->substr(blank))) {
            engine::LogWarning(fileName, ending, " is damaged");
            continue;
        }
        std::int64_t number = 0;
        std::from_chars(file->data() + blank + 1, file->data() + line, number);
        copies.push_back({number, file->substr(line + 1), ending == kOlder});
    }
    return copies;
}

bool UserDataBase::Load() {
    std::vector<Copy> copies = ReadCopies(GetFileName());
    if (!PartnerFileName().empty()) {
        const std::vector<Copy> others = ReadCopies(PartnerFileName());
        // If nothing fits, each record has what is newest.
        std::ranges::stable_sort(copies, std::ranges::greater(), [&](const Copy& copy) {
            return std::ranges::count(others, copy.number, &Copy::number) > 0;
        });
    }
    HasDataFile = !copies.empty();
    if (HasDataFile && copies.front().isOlder) { // the newest is of no use to anyone
        std::error_code none;
        std::filesystem::rename(PathOf(GetFileName()) + kOlder, PathOf(GetFileName()), none);
    }
    _number = HasDataFile ? copies.front().number : 0;
    _unknown.clear();
    std::istringstream lines(HasDataFile ? copies.front().values : "");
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
    Write(_number); // still what its partner belongs to
}

void UserDataBase::Write(std::int64_t number) {
    if (!CanWrite())
        return;
    _number = number;
    for (SavedBase* field : _fields)
        field->RefreshText();
    const std::string path = PathOf(GetFileName());
    std::error_code none; // the first save has nothing before it
    std::filesystem::rename(path, path + kOlder, none);
    _isWritten = engine::ReplaceFile(path, Content());
}

// Still the same save, which its partner belongs to.
void UserDataBase::Rewrite() {
    if (CanWrite())
        _isWritten = engine::ReplaceFile(PathOf(GetFileName()), Content());
}

void UserDataBase::SaveWithoutPartner() {
    for (SavedBase* field : _fields)
        field->RefreshText();
    Rewrite();
}

std::string UserDataBase::Content() const {
    std::string content = " " + std::to_string(_number) + "\n";
    for (const SavedBase* field : _fields)
        content.append(field->_tag).append(" ").append(field->_text).append("\n");
    for (const auto& [tag, text] : _unknown)
        content.append(tag).append(text).append("\n");
    return Checksum(content) + content;
}

void UserDataBase::SaveTogether(UserDataBase& record, UserDataBase& partner) {
    if (record._holds > 0)
        return;
    const std::int64_t number = std::max(record._number, partner._number) + 1;
    record.Write(number);
    partner.Write(number);
}

// As an older copy, which a load makes the newest one if there is no other.
void UserDataBase::SaveTogetherForFirstLoad(UserDataBase& record, UserDataBase& partner) {
    const std::int64_t number = std::max(record._number, partner._number) + 1;
    for (UserDataBase* each : {&record, &partner}) {
        each->_number = number;
        for (SavedBase* field : each->_fields)
            field->RefreshText();
        engine::ReplaceFile(PathOf(each->GetFileName()) + kOlder, each->Content());
    }
}

void UserDataBase::DeleteFile() {
    std::error_code none;
    for (const char* ending : {"", kOlder})
        std::filesystem::remove(PathOf(GetFileName()) + ending, none);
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
