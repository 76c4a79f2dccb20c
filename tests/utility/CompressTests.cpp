/*
 * Checks that Decompress undoes CompressString, reads several gzip streams in a row as one text,
 * and throws a runtime_error for anything incomplete, changed or too large.
 */
#include "utility/Compress.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace Compress;

namespace {

TEST(Compress, GivesBackWhatWasCompressed) {
    std::string noise; // hardly gets shorter
    for (unsigned seed = 1; noise.size() < 100'000; seed = seed * 1664525 + 1013904223)
        noise += static_cast<char>(seed >> 24);
    for (const std::string& text : {std::string(), std::string("win"), std::string(4096, '\0'), noise})
        EXPECT_EQ(Decompress(CompressString(text)), text) << text.size() << " bytes";
    EXPECT_LT(CompressString(std::string(4096, 'x')).size(), 100u);
}

// Made by the command gzip with a file name in the header, twice over.
TEST(Compress, ReadsStreamsOfOtherTools) {
    // The length is given because the bytes contain zeros, at which a plain C string would end.
    const std::string stream(
        "\037\213\010\010\232H+k\000\003spin.txt\000+.\310\314\343\002\000\006\222\302O\005\000\000\000", 34);
    EXPECT_EQ(Decompress(stream + stream), "spin\nspin\n");
}

TEST(Compress, RefusesDamagedStreams) {
    const std::string good = CompressString("sixteen letters.");
    // Size 0 is among the cuts: an empty input is no stream, while an empty text compresses to one
    // that can be read.
    for (std::size_t size = 0; size < good.size(); ++size)
        EXPECT_THROW(Decompress(good.substr(0, size)), std::runtime_error) << "cut to " << size << " bytes";
    std::string changed = good;
    // A gzip stream ends with four bytes of CRC-32 and four of length.
    changed[changed.size() - 8] ^= 1; // in the checksum
    EXPECT_THROW(Decompress(changed), std::runtime_error);
    EXPECT_THROW(Decompress(good + "more"), std::runtime_error);
    EXPECT_THROW(Decompress("plain text"), std::runtime_error);
}

TEST(Compress, RefusesStreamsThatExpandWithoutEnd) {
    const std::string megabyte = CompressString(std::string(1 << 20, '\0'));
    std::string bomb;
    for (int i = 0; i < 64; ++i)
        bomb += megabyte;
    // Exactly 64 MiB of output is still allowed; one stream more is refused.
    EXPECT_EQ(Decompress(bomb).size(), 64u << 20);
    EXPECT_THROW(Decompress(bomb + megabyte), std::runtime_error);
}

} // namespace
