#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Node.h"

#include <gtest/gtest.h>

#include <filesystem>

using engine::Json;

namespace {

// The world on the widest screens and on the highest ones, 3440 x 1440 and 1280 x 1024.
constexpr engine::Vec2 kSmallest{2580, 1536};

// As large as the design, so it lies behind all else. Lights end before their edges, also those of templates.
bool IsBackdrop(const Json& node) {
    const Json image = node.value("components", Json::object()).value("Image", Json());
    const Json size = node.value("size", Json());
    return image.is_object() && !node.contains("template") && size.is_array() && size[0] >= 1920 &&
        size[1] >= 1080 && !image.value("additive", false) && image.value("sprite", "") != "Images/UI/glow";
}

int CountBackdrops(const Json& node, const std::string& path) {
    int count = 0;
    const std::string place = path + "/" + node.value("name", "");
    if (IsBackdrop(node)) {
        ++count;
        EXPECT_GE(node["size"][0], kSmallest.x) << place;
        EXPECT_GE(node["size"][1], kSmallest.y) << place;
    }
    const Json children = node.value("children", Json::array());
    for (const Json& child : children)
        count += CountBackdrops(child, place);
    return count;
}

TEST(Backdrops, LeaveNoStripsAtTheEdgesOfAnyScreen) {
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/content/views")) {
        if (file.path().extension() == ".json")
            count += CountBackdrops(Json::parse(engine::ReadFile(file.path()).value()), file.path());
    }
    EXPECT_GT(count, 50);
}

} // namespace
