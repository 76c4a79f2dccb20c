#pragma once
#include "utility/DateTime.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

class SavedBase;

// Base of the player's records. Each has a line for each tag; tags that nobody knows stay in it.
// A class lists its values as fields and opens itself once they are there:
//
//   class UserDeviceLocalData : public UserDataBase, public SimpleSingleton<UserDeviceLocalData> {
//   public:
//       UserDeviceLocalData(); // ends with Open()
//       Saved<std::uint64_t> BetNumber{*this, "betNumber"};
//       SavedAtOnce<bool> IsSoundOn{*this, "SoundOn", true};
//       SavedAtOnce<DateTime> LastBigWinDay{*this, "LastBigWinDay", Ago(Days(3))};
//
// The constructor stands in the source file, with userdata/SavedValues.h, which knows how values are written.
//
// When Save returns the values are in the record's file, and a moment later on the disk. A copy that is
// damaged, or was being written when the game was killed, gives way to the one before it.
class UserDataBase {
public:
    bool HasDataFile = false; // there was one at the last load
    bool IsInRound = false;   // of a machine: see SavedWithRound

    bool Load(); // false if there was no file; missing tags have their initial values
    virtual void Save() { SaveAll({this}); }
    bool IsWritten() const { return _isWritten; } // whether the last save has reached the file
    void DeleteFile();                            // and save no more in this run
    bool HasDeletedFile() const { return _haveDeleted; }

    // Between the two nothing is written, see SaveOnce. Each hold needs its release, which answers whether it
    // was the last one.
    void HoldSaves() { ++_holds; }
    bool ReleaseSaves() { return --_holds == 0; }

protected:
    explicit UserDataBase(std::string name);
    virtual ~UserDataBase();
    UserDataBase(const UserDataBase&) = delete;
    UserDataBase& operator=(const UserDataBase&) = delete;

    // Loads, and writes the file at once: what a new player begins with is then settled.
    void Open();
    virtual void OnLoad() {} // for values that depend on others. It must not save

    virtual std::string GetFileName() const { return _name; }
    // Two records that only make sense together are always saved together, and load what one such save has
    // written, whenever the game was killed or the disk was full.
    virtual std::string PartnerFileName() const { return {}; }
    static void SaveTogether(UserDataBase& record, UserDataBase& partner) { SaveAll({&record, &partner}); }
    // Under names that have no files yet. These come into being when they are first loaded; if it never comes
    // to that, the names are still free.
    static bool SaveTogetherForFirstLoad(UserDataBase& record, UserDataBase& partner);
    void SaveWithoutPartner(); // which still belongs to it

    // Of a tag that has become no field, but may be in files of older versions; the next save drops it.
    template <class T>
    std::optional<T> TakeObsolete(const char* tag);

    // An initial value for dates: so long before the record is loaded.
    using Days = std::chrono::days;
    using Hours = std::chrono::hours;
    using Seconds = std::chrono::seconds;
    static std::function<DateTime()> Ago(TimeSpan time);

private:
    friend class SavedBase;
    struct Copy;
    static std::vector<Copy> ReadCopies(const std::string& fileName); // that are whole, the newest first
    static void SaveAll(const std::vector<UserDataBase*>& records);
    bool CanWrite() const { return !_haveDeleted && _holds == 0; }
    void Rewrite(); // as a part of the last save, to which the partner belongs as well
    void RefreshTexts();
    std::string Content(std::int64_t number, int revision) const; // with the texts that the fields had last

    const std::string _name;
    std::vector<SavedBase*> _fields;
    std::map<std::string, std::string> _unknown; // texts of the tags that are no field
    std::int64_t _number = 0;                    // of the last save
    std::int64_t _highestNumber = 0;             // of a save that was tried
    int _revision = 0;                           // of the last save
    int _holds = 0;
    bool _isWritten = true;
    bool _hasFailed = false; // the last save, so that the partner's file belongs to none of these values
    bool _haveDeleted = false;
};

class SavedBase {
public:
    SavedBase(const SavedBase&) = delete;
    SavedBase& operator=(const SavedBase&) = delete;

protected:
    SavedBase(UserDataBase& record, const char* tag);
    ~SavedBase() = default;
    void SaveAlone();
    bool IsInRound() const { return _record.IsInRound; }

    std::string _text; // as it is in the file

private:
    friend class UserDataBase;
    virtual void Read(const std::string* text) = 0; // null for a missing one
    virtual void RefreshText() = 0;

    UserDataBase& _record;
    const char* const _tag;
};

// A value that is in the file after the next save of its record.
template <class T>
class Saved : public SavedBase {
public:
    // Initial is a value, or a function that is asked whenever a file without the tag is loaded.
    template <class Initial = T>
    Saved(UserDataBase& record, const char* tag, Initial initial = Initial());

    const T& Get() const { return _value; }
    operator const T&() const { return _value; }
    Saved& operator=(T value) {
        _value = std::move(value);
        return *this;
    }
    T& operator*() { return _value; } // to change it in place
    T* operator->() { return &_value; }
    const T* operator->() const { return &_value; }
    void Set(T value, bool save) { // at once, without the others, or with the next save of the record
        _value = std::move(value);
        if (save)
            SaveAlone();
    }
    friend bool operator==(const Saved& saved, const T& value) { return saved._value == value; }

protected:
    void RefreshText() override;

    T _value{};
    T _written{}; // most values are the same in the next save, and texts take time

private:
    void Read(const std::string* text) override;

    std::function<T()> _initial;
};

// One that is in the file as soon as it has changed. The others stay there as they were: half a round of a
// machine would be lost if the game were killed now.
template <class T>
class SavedAtOnce : public Saved<T> {
public:
    using Saved<T>::Saved;
    SavedAtOnce& operator=(T value) {
        if (!(this->Get() == value))
            this->Set(std::move(value), /*save=*/true);
        return *this;
    }
};

// One that rounds change. Whoever saves while one is under way, the file keeps what it began with: a round
// that is cut off begins anew and changes it again.
template <class T>
class SavedWithRound : public Saved<T> {
public:
    using Saved<T>::Saved;
    using Saved<T>::operator=;

private:
    void RefreshText() override {
        if (!this->IsInRound())
            Saved<T>::RefreshText();
    }
};
