#include "utility/Compress.h"

#define ZLIB_CONST
#include <zlib.h>

#include <memory>
#include <new>
#include <stdexcept>

namespace {

constexpr int kGzip = 16; // added to the size of the window, asks zlib for gzip headers

// A few kilobytes can expand to gigabytes. The longest replies, whole saved games, stay far below this.
constexpr std::size_t kMaxExpandedSize = 64 << 20;

const Bytef* Bytes(std::string_view text) {
    return reinterpret_cast<const Bytef*>(text.data());
}

} // namespace

std::string Compress::CompressString(std::string_view input) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + kGzip, 8, Z_DEFAULT_STRATEGY) !=
        Z_OK)
        throw std::bad_alloc();
    const std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);

    std::string output(deflateBound(&stream, input.size()), '\0'); // room for all at once
    stream.next_in = Bytes(input);
    stream.avail_in = static_cast<uInt>(input.size());
    stream.next_out = reinterpret_cast<Bytef*>(output.data());
    stream.avail_out = static_cast<uInt>(output.size());
    deflate(&stream, Z_FINISH);
    output.resize(stream.total_out);
    return output;
}

std::string Compress::Decompress(std::string_view input) {
    z_stream stream{};
    if (inflateInit2(&stream, MAX_WBITS + kGzip) != Z_OK)
        throw std::bad_alloc();
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);

    std::string output;
    stream.next_in = Bytes(input);
    stream.avail_in = static_cast<uInt>(input.size());
    int result;
    do {
        char buffer[16384];
        stream.next_out = reinterpret_cast<Bytef*>(buffer);
        stream.avail_out = sizeof buffer;
        result = inflate(&stream, Z_NO_FLUSH);
        if (result != Z_OK && result != Z_STREAM_END)
            throw std::runtime_error("a gzip stream is damaged or ends too early");
        output.append(buffer, sizeof buffer - stream.avail_out);
        if (output.size() > kMaxExpandedSize)
            throw std::runtime_error("a gzip stream expands to more than the game ever sends");
        if (result == Z_STREAM_END && stream.avail_in > 0)
            result = inflateReset(&stream); // some tools write long data as several streams in a row
    } while (result != Z_STREAM_END);
    return output;
}
