#include "utility/RegexUtility.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>

namespace {

// The next character of UTF-8; negative if the bytes are none.
UChar32 TakeCharacter(std::string_view& text) {
    UChar32 character = 0;
    int length = 0;
    const auto limit = static_cast<int>(std::min<std::size_t>(text.size(), U8_MAX_LENGTH));
    U8_NEXT(text.data(), length, limit, character);
    text.remove_prefix(length);
    return character;
}

// Words with one separator between each two.
bool AreWords(std::string_view text, std::string_view separators) {
    bool isInWord = false;
    while (!text.empty()) {
        const UChar32 character = TakeCharacter(text);
        const bool isSeparator = character > 0 && character < 128 &&
            separators.find(static_cast<char>(character)) != std::string_view::npos;
        if (isSeparator ? !isInWord : !u_isalnum(character) && character != '_')
            return false;
        isInWord = !isSeparator;
    }
    return isInWord;
}

} // namespace

bool RegexUtility::MatchEmail(std::string_view email) {
    const std::size_t at = email.find('@');
    if (at == std::string_view::npos)
        return false;
    const std::string_view domain = email.substr(at + 1);
    return AreWords(email.substr(0, at), "-+.") && AreWords(domain, "-.") &&
        domain.find('.') != std::string_view::npos;
}

bool RegexUtility::MatchUrl(std::string_view url) {
    constexpr std::string_view kSchemes[] = {"", "https", "http", "ftp", "rtsp", "mms"};
    const std::size_t end = url.find("://");
    if (end == std::string_view::npos ||
        std::ranges::find(kSchemes, url.substr(0, end)) == std::end(kSchemes))
        return false;
    std::string_view rest = url.substr(end + 3);
    return !rest.empty() && !u_isUWhiteSpace(TakeCharacter(rest));
}
