#pragma once
#include "engine/core/Log.h"

#include <type_traits>
#include <vector>

// Short questions and changes to maps of any kind, in the map's own order.
namespace DictionaryUtility {

template <class Map>
std::vector<typename Map::key_type> CopyKeys(const Map& map) {
    std::vector<typename Map::key_type> keys;
    for (const auto& [key, value] : map)
        keys.push_back(key);
    return keys;
}

template <class Map>
std::vector<typename Map::mapped_type> CopyValues(const Map& map) {
    std::vector<typename Map::mapped_type> values;
    for (const auto& [key, value] : map)
        values.push_back(value);
    return values;
}

// The first key whose value satisfies the predicate; 0 or empty if there is none.
template <class Map, class Predicate>
typename Map::key_type DictionaryFirst(const Map& map, Predicate predicate) {
    for (const auto& [key, value] : map) {
        if (predicate(value))
            return key;
    }
    return {};
}

// Makes backDic the entries of oldDic whose values satisfy the predicate.
template <class Map, class Predicate>
void DictionaryWhere(const Map& oldDic, Map& backDic, Predicate predicate) {
    backDic.clear();
    for (const auto& entry : oldDic) {
        if (predicate(entry.second))
            backDic.insert(entry);
    }
}

template <class Map, class Handler>
void ForEach(Map&& map, Handler handler) {
    for (auto& [key, value] : map)
        handler(key, value);
}

template <class Map>
int Length(const Map& map) {
    return static_cast<int>(map.size());
}

// Writes the value, whether the key is new or not. With coverValue, a value that is there already stays, and
// the answer is false.
template <class Map>
bool SavelyAdd(
    Map& dict,
    const typename Map::key_type& key,
    const typename Map::mapped_type& value,
    bool coverValue = false) {
    if (coverValue && dict.count(key))
        return false;
    dict[key] = value;
    return true;
}

template <class Map>
void SavelyRemove(Map& dict, const typename Map::key_type& key, bool logIfNoKey = false) {
    if (dict.erase(key) == 0 && logIfNoKey)
        engine::LogError("No such key ", key);
}

} // namespace DictionaryUtility
