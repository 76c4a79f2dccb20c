#include "engine/audio/AudioSource.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct AudioSources : testing::Test {
    AudioSources() {
        world.content.SetReader([](const std::string& path) -> std::optional<std::string> {
            if (path != "Audio/index.json")
                return std::nullopt;
            return R"({"Audio/Sound/Click": 0.125, "Audio/Music/LobbyBGM": 2})";
        });
        source->clip = "Audio/Sound/Click";
    }

    void Run(int frames) {
        while (frames-- > 0)
            world.Frame(1 / 16.0);
    }

    World world;
    Node* node = Node::Create("player");
    AudioSource* source = node->Add<AudioSource>();
};

TEST_F(AudioSources, KeepTheTimeOfTheClock) {
    source->Play();
    Run(1);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->Time(), 1 / 16.0);
    source->Play(); // begins again
    EXPECT_EQ(source->Time(), 0);
    Run(2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Time(), 0);

    source->clip = "Audio/Music/LobbyBGM";
    source->loop = true;
    source->Play();
    Run(3 * 16);
    EXPECT_EQ(source->Time(), 1);
    world.audio.SetPaused(true);
    Run(5);
    EXPECT_EQ(source->Time(), 1);
    world.audio.SetPaused(false);
    Run(4);
    EXPECT_EQ(source->Time(), 1.25);
}

TEST_F(AudioSources, PlayOnlyOnALiveNode) {
    source->playsOnEnable = true;
    source->loop = true;
    source->Play();
    node->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    node->SetActive(true);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(AudioSources, ReportAMissingClipOnce) {
    source->clip = "Audio/Sound/Clack";
    source->Play();
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(world.content.Problems().size(), 1u);
}

} // namespace
