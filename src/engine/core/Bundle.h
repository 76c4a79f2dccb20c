#pragma once
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

struct zip;
struct zip_error;
struct zip_source;

namespace engine {

// Named assets in one ZIP file. An asset's name is its resource path, such as "Images/UI/coin.png".
// Assets may be read from several threads.
class Bundle {
public:
    // Null for damaged data, with one line in the log. The second form keeps the bytes and takes the name
    // for the log only.
    static std::shared_ptr<const Bundle> Open(const std::string& file);
    static std::shared_ptr<const Bundle> Open(const std::string& name, std::string bytes);
    ~Bundle();

    // Nothing if there is no such asset, or a damaged one.
    std::optional<std::string> Read(const std::string& asset) const;
    std::vector<std::string> Names() const; // in alphabetical order
    const std::string& Name() const { return _name; } // the file, or the name that was given

    // The bytes of a bundle; the same assets always give the same.
    static std::string Pack(const std::map<std::string, std::string>& assets);

private:
    Bundle() = default;
    bool Connect(zip_source* source, zip_error& error);

    std::string _name;
    std::string _bytes; // empty for a bundle that stays in its file
    zip* _archive = nullptr;
    mutable std::mutex _mutex; // libzip serves one reader at a time
};

} // namespace engine
