#include "engine/core/Bundle.h"

#include "engine/core/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

const std::map<std::string, std::string> kAssets = {
    {"Audio/Sound/Click.ogg", "not compressed again"},
    {"Excels/Game/GameSetting_Dice.tsv", std::string(5000, 'x')},
    {"Empty.txt", ""},
};

TEST(Bundle, GivesBackWhatWasPacked) {
    const std::string bytes = Bundle::Pack(kAssets);
    EXPECT_EQ(bytes, Bundle::Pack(kAssets));

    const auto bundle = Bundle::Open("test", bytes);
    ASSERT_TRUE(bundle);
    std::vector<std::string> names;
    for (const auto& [name, data] : kAssets) {
        EXPECT_EQ(bundle->Read(name), data);
        names.push_back(name);
    }
    EXPECT_EQ(bundle->Names(), names);
    EXPECT_EQ(bundle->Read("Missing.txt"), std::nullopt);

    World world;
    world.content.SetReader(Content::From(bundle));
    EXPECT_EQ(world.content.Read("Empty.txt"), "");
}

TEST(Bundle, SurvivesAnyDamage) {
    const std::string good = Bundle::Pack(kAssets);
    for (std::size_t length = 0; length < good.size(); ++length)
        EXPECT_FALSE(Bundle::Open("cut", good.substr(0, length))) << length;

    for (std::size_t i = 0; i < good.size(); ++i) {
        std::string bytes = good;
        bytes[i] = static_cast<char>(~bytes[i]);
        const auto bundle = Bundle::Open("flipped", bytes);
        if (!bundle)
            continue;
        for (const auto& [name, data] : kAssets) {
            const std::optional<std::string> read = bundle->Read(name);
            EXPECT_TRUE(!read || *read == data) << "byte " << i << " of " << name;
        }
    }
}

} // namespace
