#pragma once
#include <nlohmann/json_fwd.hpp>

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class SavedBase;

// Base of the player's records. Each is one file of tagged values; tags that nobody knows stay in it. A class
// lists its values as fields and opens itself once they are there:
//
//   class UserDeviceLocalData : public UserDataBase, public SimpleSingleton<UserDeviceLocalData> {
//   public:
//       UserDeviceLocalData() : UserDataBase("UserDeviceLocalData") { Load(); }
//       Saved<std::uint64_t> BetNumber{*this, "betNumber"};
//       SavedAtOnce<bool> IsSoundOn{*this, "SoundOn", true};
//
// When Save returns the values are in the file. A file that is damaged, or was being written when the game
// was killed, gives way to the one before it.
class UserDataBase {
public:
    bool HasDataFile = false; // there was one at the last load

    bool Load(); // false if there was no file; missing tags have their defaults
    virtual void Save() { Write(_number + 1); }
    void DeleteFile(); // and save no more in this run

protected:
    explicit UserDataBase(std::string name);
    virtual ~UserDataBase();
    UserDataBase(const UserDataBase&) = delete;
    UserDataBase& operator=(const UserDataBase&) = delete;

    virtual std::string GetFileName() const { return _name; }
    // Two records that only make sense together are always saved together, and load what one such save has
    // written, whenever the game was killed.
    virtual std::string PartnerFileName() const { return {}; }
    static void SaveTogether(UserDataBase& record, UserDataBase& partner);

private:
    friend class SavedBase;
    struct Copy;
    static std::vector<Copy> ReadCopies(const std::string& fileName);
    void Write(std::int64_t number);

    const std::string _name;
    std::vector<SavedBase*> _fields;
    std::unique_ptr<nlohmann::ordered_json> _stored; // all tags of the file, also unknown ones
    std::int64_t _number = 0;                        // of the last save
    bool _haveDeleted = false;
};

class SavedBase {
public:
    SavedBase(const SavedBase&) = delete;
    SavedBase& operator=(const SavedBase&) = delete;

protected:
    SavedBase(UserDataBase& record, const char* tag);
    ~SavedBase() = default;
    void SaveRecord() { _record.Save(); }

private:
    friend class UserDataBase;
    virtual void Read(const nlohmann::ordered_json* value) = 0; // null for a missing one
    virtual void Write(nlohmann::ordered_json& value) const = 0;

    UserDataBase& _record;
    const char* const _tag;
};

// A value that is in the file after the next save of its record. Types that records keep are listed in the
// source file.
template <class T>
class Saved : public SavedBase {
public:
    Saved(UserDataBase& record, const char* tag, T initial = T())
        : SavedBase(record, tag), _initial(std::move(initial)), _value(_initial) {}

    const T& Get() const { return _value; }
    operator const T&() const { return _value; }
    Saved& operator=(T value) {
        _value = std::move(value);
        return *this;
    }
    T& operator*() { return _value; } // to change it in place
    T* operator->() { return &_value; }
    const T* operator->() const { return &_value; }
    friend bool operator==(const Saved& saved, const T& value) { return saved._value == value; }

private:
    void Read(const nlohmann::ordered_json* value) override;
    void Write(nlohmann::ordered_json& value) const override;

    const T _initial;
    T _value;
};

// One that is in the file as soon as it has changed.
template <class T>
class SavedAtOnce : public Saved<T> {
public:
    using Saved<T>::Saved;
    SavedAtOnce& operator=(T value) {
        if (!(this->Get() == value)) {
            Saved<T>::operator=(std::move(value));
            this->SaveRecord();
        }
        return *this;
    }
};
