#pragma once
#include <nlohmann/ordered_map.hpp>

// A map that keeps the order in which its keys were added, for what is stored or sent in that order. It
// searches entry by entry, so it is for some hundreds of them at most.
template <class Key, class Value>
using OrderedMap = nlohmann::ordered_map<Key, Value>;
