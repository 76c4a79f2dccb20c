/*
 * Checks which texts pass as mail addresses and links, and that a very long address is handled as
 * well.
 */
#include "utility/RegexUtility.h"

#include <gtest/gtest.h>

#include <string>

namespace {

TEST(RegexUtility, KnowsMailAddresses) {
    // Letters outside ASCII are accepted on both sides of the sign.
    for (const char* email :
         {"a@b.c", "jo.an-na+slots@mail-2.example.com", "jürgen_7@müller.de", "王@例子.中国"})
        EXPECT_TRUE(RegexUtility::MatchEmail(email)) << email;
    // The domain needs a dot with text on both sides, and empty parts between dots fail; the last
    // text is not valid UTF-8.
    for (const char* text :
         {"",
          "@",
          "a.b",
          "a@b",
          "a@b-c",
          "a@b.",
          "a@.b",
          ".a@b.c",
          "a..b@c.d",
          "a b@c.d",
          "a@b@c.d",
          "a@b.c\n",
          "a@b+c.d",
          "\xff@b.c"})
        EXPECT_FALSE(RegexUtility::MatchEmail(text)) << text;
}

TEST(RegexUtility, KnowsLinksByTheirBeginning) {
    for (const char* url : {"https://x", "ftp://x", "://x", "mms://x and more"})
        EXPECT_TRUE(RegexUtility::MatchUrl(url)) << url;
    // A known lower-case scheme must start the text, and a non-blank must follow; the wide space
    // U+3000 counts as blank.
    for (const char* text :
         {"", "http://", "http:// x", "http://\u3000x", "HTTP://x", "see http://x", "file://x"})
        EXPECT_FALSE(RegexUtility::MatchUrl(text)) << text;
}

TEST(RegexUtility, ReadsLongTextsInOnePass) {
    std::string domain;
    // Two million characters would exhaust a matcher that recurses or backtracks for each part.
    for (int i = 0; i < 1'000'000; ++i)
        domain += "a.";
    EXPECT_FALSE(RegexUtility::MatchEmail("a@" + domain));
    EXPECT_TRUE(RegexUtility::MatchEmail("a@" + domain + "a"));
}

} // namespace
