#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The enumerators of an enumeration, in their order of declaration.
class EnumNames {
public:
    struct Entry {
        std::string name;
        int value;
    };

    // Reads the text between the braces: "None = -1, First, Second".
    explicit EnumNames(std::string_view declaration);

    const std::vector<Entry>& Entries() const { return _entries; }
    std::optional<int> Find(std::string_view name) const;
    std::string_view NameOf(int value) const; // empty if no enumerator has the value

private:
    std::vector<Entry> _entries;
};

template <class E>
std::string_view NameOf(E value) {
    return NamesOf(value).NameOf(static_cast<int>(value));
}

template <class E>
std::optional<E> FromName(std::string_view name) {
    const std::optional<int> value = NamesOf(E()).Find(name);
    return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

} // namespace engine

// Declares an enumeration that templates, tables and records can name: ENUM(Axis, Horizontal, Vertical)
#define ENUM(Name, ...)                                                                                      \
    enum class Name { __VA_ARGS__ };                                                                         \
    inline const ::engine::EnumNames& NamesOf(Name) {                                                        \
        static const ::engine::EnumNames names(#__VA_ARGS__);                                                \
        return names;                                                                                        \
    }
