#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Scrambles what decides how much players win back. Columns that content/schema.txt marks as scrambled come
// to the game so; whoever reads them unscrambles them here. Any number can be scrambled, and gives another of
// the same width; a float gives the int that a table holds.
namespace RTPEncrypter {

std::int64_t EncryptConfigLong(std::int64_t value);
std::int64_t DecryptConfigLong(std::int64_t value);
std::int32_t EncryptConfigInt(std::int32_t value);
std::int32_t DecryptConfigInt(std::int32_t value);
std::int32_t EncryptConfigFloat(float value);
float DecryptConfigFloat(std::int32_t value);

// Texts of saved data. Throws std::runtime_error if the data is damaged.
std::string EncryptDataString(std::string_view text);
std::string DecryptDataString(std::string_view cipher);

} // namespace RTPEncrypter
