#include "userdata/UserDataBase.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "userdata/LevelData.h"
#include "userdata/UserMachineData.h"
#include "utility/DateTime.h"

#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <map>

using engine::Json;

// A file begins with a checksum of the rest and the number of the save; the second line has the values.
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

unsigned long Checksum(std::string_view text) {
    return crc32(0, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size()));
}

} // namespace

UserDataBase::UserDataBase(std::string name) : _name(std::move(name)), _stored(std::make_unique<Json>()) {}
UserDataBase::~UserDataBase() = default;

// Those that are whole, the newest first.
std::vector<UserDataBase::Copy> UserDataBase::ReadCopies(const std::string& fileName) {
    std::vector<Copy> copies;
    for (const char* ending : {"", kOlder}) {
        const std::optional<std::string> file = engine::ReadFile(PathOf(fileName) + ending);
        if (!file)
            continue;
        const std::size_t blank = file->find(' '), line = file->find('\n');
        unsigned long checksum = 0;
        std::int64_t number = 0;
        const char* const text = file->data();
        if (line != file->npos && blank < line)
            std::from_chars(text, text + blank, checksum, 16);
        if (blank == file->npos || Checksum(std::string_view(*file).substr(blank)) != checksum) {
            engine::LogWarning(fileName, ending, " is damaged");
            continue;
        }
        std::from_chars(text + blank + 1, text + line, number);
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
    *_stored = HasDataFile ? Json::parse(copies.front().values, nullptr, /*allow_exceptions=*/false) : Json();
    if (!_stored->is_object())
        *_stored = Json::object();
    for (SavedBase* field : _fields) {
        const auto value = _stored->find(field->_tag);
        field->Read(value == _stored->end() ? nullptr : &*value);
    }
    return HasDataFile;
}

void UserDataBase::Write(std::int64_t number) {
    if (_haveDeleted)
        return;
    _number = number;
    for (const SavedBase* field : _fields)
        field->Write((*_stored)[field->_tag]);
    const std::string content = " " + std::to_string(number) + "\n" + _stored->dump();
    char checksum[20];
    std::snprintf(checksum, sizeof checksum, "%08lx", Checksum(content));
    const std::string path = PathOf(GetFileName());
    std::error_code none; // the first save has nothing before it
    std::filesystem::rename(path, path + kOlder, none);
    engine::ReplaceFile(path, checksum + content);
}

void UserDataBase::SaveTogether(UserDataBase& record, UserDataBase& partner) {
    const std::int64_t number = std::max(record._number, partner._number) + 1;
    record.Write(number);
    partner.Write(number);
}

void UserDataBase::DeleteFile() {
    std::error_code none;
    for (const char* ending : {"", kOlder})
        std::filesystem::remove(PathOf(GetFileName()) + ending, none);
    _haveDeleted = true;
}

SavedBase::SavedBase(UserDataBase& record, const char* tag) : _record(record), _tag(tag) {
    record._fields.push_back(this);
}

namespace {

template <class T>
void ToJson(Json& json, const T& value) {
    json = value;
}
void ToJson(Json& json, const DateTime& date) {
    json = date.time_since_epoch().count();
}
void ToJson(Json& json, const LevelData& level) {
    json = {level.Level, level.LevelPoint};
}
void ToJson(Json& json, const MachineInfo& info) {
    json = {
        {"betCollectNumDict", info.BetCollectNumDict},
        {"spinCount", info.SpinCount},
        {"smallGameSpinCount", info.SmallGameSpinCount},
        {"CollectCoinsTag", info.CollectCoins},
        {"ExtraSeedTag", info.ExtraSeed}};
}
void ToJson(Json& json, const std::map<std::string, MachineInfo>& infos) {
    json = Json::object();
    for (const auto& [machine, info] : infos)
        ToJson(json[machine], info);
}

template <class T>
void FromJson(const Json& json, T& value) {
    value = json.get<T>();
}
void FromJson(const Json& json, DateTime& date) {
    date = DateTime(TimeSpan(json.get<std::int64_t>()));
}
void FromJson(const Json& json, LevelData& level) {
    level = {json.at(0), json.at(1)};
}

void FromJson(const Json& json, MachineInfo& info) {
    json.at("betCollectNumDict").get_to(info.BetCollectNumDict);
    json.at("spinCount").get_to(info.SpinCount);
    json.at("smallGameSpinCount").get_to(info.SmallGameSpinCount);
    json.at("CollectCoinsTag").get_to(info.CollectCoins);
    json.at("ExtraSeedTag").get_to(info.ExtraSeed);
}
void FromJson(const Json& json, std::map<std::string, MachineInfo>& infos) {
    infos.clear();
    for (const auto& [machine, info] : json.items())
        FromJson(info, infos[machine]);
}

} // namespace

template <class T>
void Saved<T>::Read(const Json* value) {
    _value = _initial;
    try {
        if (value)
            FromJson(*value, _value);
    } catch (const std::exception& error) { // of another version
        engine::LogWarning("a saved value is not what it should be: ", error.what());
        _value = _initial;
    }
}

template <class T>
void Saved<T>::Write(Json& value) const {
    ToJson(value, _value);
}

template class Saved<bool>;
template class Saved<int>;
template class Saved<float>;
template class Saved<std::int64_t>;
template class Saved<std::uint64_t>;
template class Saved<std::string>;
template class Saved<DateTime>;
template class Saved<LevelData>;
template class Saved<std::vector<std::string>>;
template class Saved<std::vector<std::pair<int, int>>>;
template class Saved<std::map<std::string, MachineInfo>>;
template class Saved<std::map<std::string, bool>>;
template class Saved<std::map<std::string, std::string>>;
template class Saved<std::map<std::string, std::uint32_t>>;
