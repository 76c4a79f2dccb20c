#pragma once
#include <string>
#include <string_view>

// What the game sends and receives, as gzip streams. Both work on any bytes.
namespace Compress {

std::string CompressString(std::string_view input);
std::string Decompress(std::string_view input); // throws std::runtime_error unless input is whole and sound

} // namespace Compress
