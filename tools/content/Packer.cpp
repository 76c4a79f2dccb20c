#include "tools/content/Packer.h"

#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "tools/content/Files.h"
#include "utility/EncryptUtility.h"

#include <filesystem>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace content {
namespace {

constexpr const char* kMemory = "packed.txt"; // what the files of the folder were packed from

} // namespace

Packer::Packer(std::string folder, std::string format)
    : _folder(std::move(folder)), _format(std::move(format)) {
    std::istringstream lines(engine::ReadFile(_folder + "/" + kMemory).value_or(""));
    std::string file;
    for (Packed packed; lines >> file >> packed.inputs >> packed.hash;)
        _packed[file] = packed;
}

std::string Packer::Pack(const std::string& file, const Assets& assets, bool isEncrypted) {
    std::string inputs = _format;
    for (const auto& [resource, source] : assets)
        inputs += resource + "\n" + Fingerprint(source);
    inputs = EncryptUtility::GetSha256Text(inputs);

    const std::string path = _folder + "/" + file;
    Packed& packed = _packed[file];
    _wanted.insert(file);
    if (packed.inputs != inputs || !fs::exists(path)) {
        std::map<std::string, std::string> contents;
        for (const auto& [resource, source] : assets) {
            std::optional<std::string> data = engine::ReadFile(source);
            if (!data)
                throw std::runtime_error(source + " cannot be read");
            contents[resource] = std::move(*data);
        }
        std::string bytes = engine::Bundle::Pack(contents);
        if (isEncrypted)
            bytes = EncryptUtility::AES_Encrypt(bytes);
        fs::remove(_folder + "/" + kMemory); // wrong from here on, should the build be broken off
        WriteFile(path, bytes);
        packed = {inputs, EncryptUtility::GetSha256Text(bytes)};
    }
    return packed.hash;
}

std::string Packer::Write(const std::string& file, const std::string& data) {
    _wanted.insert(file);
    const std::string path = _folder + "/" + file;
    if (engine::ReadFile(path) != data)
        WriteFile(path, data);
    return path;
}

void Packer::Finish() {
    std::string memory;
    for (const auto& [file, packed] : _packed) {
        if (_wanted.contains(file))
            memory += file + " " + packed.inputs + " " + packed.hash + "\n";
    }
    Write(kMemory, memory);
    for (const std::string& file : ListFiles(_folder)) {
        if (_wanted.contains(file))
            continue;
        fs::path path = _folder + "/" + file;
        do
            fs::remove(path);
        while (fs::is_empty(path = path.parent_path()));
    }
}

} // namespace content
