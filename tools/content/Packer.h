#pragma once
#include "tools/content/Assets.h"

#include <map>
#include <set>
#include <string>

namespace content {

// Keeps a folder of bundles as it should be: packs those whose assets have changed, and deletes what nobody
// packs any more.
class Packer {
public:
    // Whatever decides how bundles are packed belongs into the format.
    Packer(std::string folder, std::string format);

    // Answers the SHA-256 of the bundle.
    std::string Pack(const std::string& file, const Assets& assets, bool isEncrypted = false);
    std::string Write(const std::string& file, const std::string& data); // answers where it is now

    void Finish();

private:
    struct Packed {
        std::string inputs, hash; // SHA-256 of each
    };

    std::string _folder, _format;
    std::map<std::string, Packed> _packed; // by file, from the last build on
    std::set<std::string> _wanted;
};

} // namespace content
