#include "engine/core/Bundle.h"

#include "engine/core/Log.h"

#include <zip.h>

#include <algorithm>
#include <cstdint>
#include <ctime>
#include <stdexcept>

namespace engine {
namespace {

// What a file says of its sizes is believed only within these limits, so that a damaged or hostile one
// cannot take all memory.
constexpr std::uint64_t kLargestAsset = 256 << 20;
constexpr std::uint64_t kMostExpansion = 1032; // more than that, the format cannot compress

bool IsCompressed(const std::string& asset) {
    return asset.ends_with(".png") || asset.ends_with(".ogg") || asset.ends_with(".woff2");
}

std::string Describe(zip_error_t& error) {
    std::string text = zip_error_strerror(&error);
    zip_error_fini(&error);
    return text;
}

[[noreturn]] void Fail(zip_t* archive) {
    const std::string problem = zip_strerror(archive);
    zip_discard(archive);
    throw std::runtime_error("cannot pack a bundle: " + problem);
}

} // namespace

Bundle::~Bundle() {
    if (_archive)
        zip_discard(_archive);
}

std::shared_ptr<const Bundle> Bundle::Open(const std::string& file) {
    const std::shared_ptr<Bundle> bundle(new Bundle);
    bundle->_name = file;
    zip_error_t error;
    zip_error_init(&error);
    return bundle->Connect(zip_source_file_create(file.c_str(), 0, -1, &error), error) ? bundle : nullptr;
}

std::shared_ptr<const Bundle> Bundle::Open(const std::string& name, std::string bytes) {
    const std::shared_ptr<Bundle> bundle(new Bundle);
    bundle->_name = name;
    bundle->_bytes = std::move(bytes);
    const std::string& data = bundle->_bytes;
    zip_error_t error;
    zip_error_init(&error);
    return bundle->Connect(zip_source_buffer_create(data.data(), data.size(), 0, &error), error) ? bundle
                                                                                                 : nullptr;
}

bool Bundle::Connect(zip_source* source, zip_error& error) {
    _archive = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
    if (source && !_archive)
        zip_source_free(source);
    // An empty file passes for an empty archive, but it is what an interrupted download leaves.
    if (_archive && zip_get_num_entries(_archive, 0) == 0)
        zip_error_set(&error, ZIP_ER_NOZIP, 0);
    else if (_archive)
        return true;
    LogWarning(_name, " does not open as a bundle: ", Describe(error));
    return false;
}

std::optional<std::string> Bundle::Read(const std::string& asset) const {
    const std::lock_guard lock(_mutex);
    const zip_int64_t index = zip_name_locate(_archive, asset.c_str(), 0);
    if (index < 0)
        return std::nullopt;

    zip_stat_t stat;
    zip_file_t* file = nullptr;
    if (zip_stat_index(_archive, index, 0, &stat) == 0 && stat.size <= kLargestAsset &&
        stat.size / kMostExpansion <= stat.comp_size) {
        file = zip_fopen_index(_archive, index, 0);
    }
    std::string data;
    bool isWhole = false;
    if (file) {
        data.resize(stat.size);
        // The read past the end is what compares the checksum.
        char end = 0;
        isWhole = zip_fread(file, data.data(), data.size()) == static_cast<zip_int64_t>(data.size()) &&
            zip_fread(file, &end, 1) == 0;
        zip_fclose(file);
    }
    if (!isWhole) {
        LogWarning(_name, ": ", asset, " is damaged");
        return std::nullopt;
    }
    return data;
}

std::vector<std::string> Bundle::Names() const {
    const std::lock_guard lock(_mutex);
    std::vector<std::string> names;
    for (zip_int64_t i = 0; i < zip_get_num_entries(_archive, 0); ++i)
        names.emplace_back(zip_get_name(_archive, i, 0));
    std::sort(names.begin(), names.end());
    return names;
}

std::string Bundle::Pack(const std::map<std::string, std::string>& assets) {
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* output = zip_source_buffer_create(nullptr, 0, 0, &error);
    zip_t* archive = output ? zip_open_from_source(output, ZIP_CREATE | ZIP_TRUNCATE, &error) : nullptr;
    if (!archive)
        throw std::runtime_error("cannot pack a bundle: " + Describe(error));
    zip_source_keep(output); // the archive gives its own hold back when it closes

    for (const auto& [name, data] : assets) {
        zip_source_t* source = zip_source_buffer(archive, data.data(), data.size(), 0);
        const zip_int64_t index = source ? zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0)
            Fail(archive);
        const zip_int32_t method = IsCompressed(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE;
        constexpr std::uint16_t kFirstOf1980 = 1 << 5 | 1; // the earliest day that the format knows
        constexpr int kLevel = 6; // the library itself takes 9: three times as long, for half a percent
        if (zip_set_file_compression(archive, index, method, kLevel) != 0 ||
            zip_file_set_dostime(archive, index, 0, kFirstOf1980, 0) != 0)
            Fail(archive);
    }
    if (zip_close(archive) != 0)
        Fail(archive);

    std::string bytes;
    zip_stat_t stat;
    if (zip_source_stat(output, &stat) == 0 && zip_source_open(output) == 0) {
        bytes.resize(stat.size);
        zip_source_read(output, bytes.data(), bytes.size());
        zip_source_close(output);
    }
    zip_source_free(output);
    return bytes;
}

} // namespace engine
