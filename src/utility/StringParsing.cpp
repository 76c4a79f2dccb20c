#include "utility/StringParsing.h"

std::vector<std::string> StringUtility::Split(std::string_view str, char delimiter) {
    std::vector<std::string> pieces;
    for (std::size_t end; (end = str.find(delimiter)) != str.npos; str.remove_prefix(end + 1))
        pieces.emplace_back(str.substr(0, end));
    pieces.emplace_back(str);
    return pieces;
}

std::string StringUtility::ClearUselessChars(std::string_view str, char delimiter) {
    std::string text(str);
    std::erase_if(text, [](char c) { return NumberText::kSpace.find(c) != std::string_view::npos; });
    text.erase(text.find_last_not_of(delimiter) + 1);
    return text;
}
