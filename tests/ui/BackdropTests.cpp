/*
 * Checks that backdrops in the views under content/views also cover screens much wider or taller
 * than the design. The test first finds the largest world, then hands each parsed view to a
 * recursive walk, which compares sizes and returns how many backdrops it met. That sum proves that
 * there was something to check.
 */
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>

#include <filesystem>

using engine::Json;

namespace {

// As large as the design, so it lies behind all else. Lights end before their edges, also those of templates.
bool IsBackdrop(const Json& node) {
    const Json image = node.value("components", Json::object()).value("Image", Json());
    const Json size = node.value("size", Json());
    // The size is null where a node has none, so its type is tested before it is indexed.
    return image.is_object() && !node.contains("template") && size.is_array() && size[0] >= 1920 &&
        size[1] >= 1080 && !image.value("additive", false) && image.value("sprite", "") != "Images/UI/glow";
}

int CountBackdrops(const Json& node, const std::string& path, engine::Vec2 world) {
    int count = 0;
    const std::string place = path + "/" + node.value("name", "");
    if (IsBackdrop(node)) {
        ++count;
        EXPECT_GE(node["size"][0], world.x) << place;
        EXPECT_GE(node["size"][1], world.y) << place;
    }
    const Json children = node.value("children", Json::array());
    for (const Json& child : children)
        count += CountBackdrops(child, place, world);
    return count;
}

TEST(Backdrops, LeaveNoStripsAtTheEdgesOfAnyScreen) {
    engine::World world;
    world.screen.SetSize({9000, 1080});
    // Width and height come from two extreme screens and are joined, so one comparison covers
    // both.
    engine::Vec2 largest = world.Size();
    world.screen.SetSize({1920, 9000});
    largest.y = world.Size().y;
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/content/views")) {
        if (file.path().extension() == ".json")
            count += CountBackdrops(Json::parse(engine::ReadFile(file.path()).value()), file.path(), largest);
    }
    // Without this bound, a renamed field would let the test pass with nothing checked.
    EXPECT_GT(count, 50);
}

} // namespace
