#pragma once
#include <string_view>

namespace CoreDefine {

// Machines whose content is built into the application. All others are downloaded.
inline constexpr std::string_view LocalMachineNames[] = {"M56"};

} // namespace CoreDefine
