#pragma once
// For headers that only name it: engine/core/Json.h itself costs a second of compile time.
#include <nlohmann/json_fwd.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

} // namespace engine
