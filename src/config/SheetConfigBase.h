#pragma once
#include "utility/TypeUtility.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Settings from a sheet of keys and texts. A class lists them as fields that read themselves, in the order in
// which they are declared:
//
//   class JackpotSettingConfig : public SheetConfigBase {
//   public:
//       using SheetConfigBase::SheetConfigBase;
//       const float StartWinFactor = GetFloatValueFromKey("StartWinFactor");
//
// An empty text counts as missing and gives the default. A text that is no number throws std::runtime_error,
// which names key and text.
class SheetConfigBase {
public:
    // Of several rows with one key the first counts. Null stands for a sheet without rows.
    template <class Sheet>
    explicit SheetConfigBase(const std::shared_ptr<const Sheet>& sheet) {
        if (!sheet)
            return;
        for (const auto& row : sheet->DataArray)
            _values.emplace(row.key, row.val);
    }

    virtual ~SheetConfigBase() = default;

    std::string ValueFromKey(std::string_view key) const; // empty if there is no such key

    int GetIntValueFromKey(std::string_view key, int otherwise = 0) const;
    std::int64_t GetLongValueFromKey(std::string_view key, std::int64_t otherwise = 0) const;
    std::uint64_t GetULongValueFromKey(std::string_view key, std::uint64_t otherwise = 0) const;
    float GetFloatValueFromKey(std::string_view key, float otherwise = 0) const;
    // "true" and "false" in any letters, or a whole number; any other text is false.
    bool GetBoolValueFromKey(std::string_view key, bool otherwise = false) const;
    // By name or number. A text that names no member gives the one of value 0, not the default.
    template <class E>
    E GetKeyEnum(std::string_view key, E otherwise = {}) const {
        const std::string text = ValueFromKey(key);
        return text.empty() ? otherwise : TypeUtility::GetEnumFromString<E>(text);
    }
    // T is int, float, std::uint64_t or std::string. White space is dropped, commas at the end too.
    template <class T>
    std::vector<T> GetKeyValues(std::string_view key) const;

protected:
    // Becomes what the field is that takes it: a text, number, bool or list.
    class Value {
    public:
        Value(const SheetConfigBase& sheet, std::string_view key) : _sheet(sheet), _key(key) {}
        operator std::string() const { return _sheet.ValueFromKey(_key); }
        operator int() const { return _sheet.GetIntValueFromKey(_key); }
        operator float() const { return _sheet.GetFloatValueFromKey(_key); }
        operator bool() const { return _sheet.GetBoolValueFromKey(_key); }
        template <class T>
        operator std::vector<T>() const {
            return _sheet.GetKeyValues<T>(_key);
        }

    private:
        const SheetConfigBase& _sheet;
        std::string_view _key;
    };
    Value Key(std::string_view key) const { return {*this, key}; }

private:
    template <class T>
    T GetKeyValue(std::string_view key, T otherwise) const;

    std::map<std::string, std::string, std::less<>> _values;
};
