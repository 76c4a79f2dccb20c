#pragma once
#include <string_view>

// Whether a text looks like an address. Letters and digits of all scripts count, and the longest text takes
// one pass.
namespace RegexUtility {

// ^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*$
bool MatchEmail(std::string_view email);
// ^((https|http|ftp|rtsp|mms)?:\/\/)[^\s]+
bool MatchUrl(std::string_view url);

} // namespace RegexUtility
