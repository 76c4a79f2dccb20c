#include "engine/audio/AudioSource.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>

using namespace engine;

namespace {

// As much of a file as tells its length, in sixteenths of a second.
std::string SilentOgg(char length) {
    std::string file(44, '\0');
    file.replace(0, 4, "OggS");
    file.replace(28, 7, "\1vorbis");
    file[6] = length;
    file[40] = 16; // samples a second
    return file;
}

struct AudioSources : testing::Test {
    AudioSources() {
        world.content.SetReader([](const std::string& path) -> std::optional<std::string> {
            if (path == "Audio/Sound/Click.ogg")
                return SilentOgg(2);
            if (path == "Audio/Music/LobbyBGM.ogg")
                return SilentOgg(32);
            if (path == "Audio/Sound/Damaged.ogg")
                return SilentOgg(2).substr(0, 40);
            return std::nullopt;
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
    world.input.Pause(); // from the next frame on
    Run(5);
    EXPECT_EQ(source->Time(), 1 + 1 / 16.0);
    world.input.Resume();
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

TEST_F(AudioSources, ReportAMissingOrDamagedClip) {
    for (const char* clip : {"Audio/Sound/Clack", "Audio/Sound/Damaged"}) {
        source->clip = clip;
        source->Play();
        source->Play();
        EXPECT_FALSE(source->IsPlaying());
    }
    EXPECT_EQ(world.content.Problems().size(), 2u) << "once each";
    std::vector<std::string> problems;
    source->Check(problems);
    EXPECT_EQ(problems.size(), 1u);
}

// Everything that a player would hear, written to a file many times as fast.
struct Recording : testing::Test {
    Recording() {
        SDL_LogSetOutputFunction(
            [](void*, int, SDL_LogPriority, const char*) {}, nullptr); // warns of the file
        SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
        SDL_setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        SDL_setenv("SDL_DISKAUDIODELAY", "1", 1); // milliseconds for each buffer of 23
        const auto read = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        world.content.SetReader(
            [read](const std::string& path) { return path == "Damaged.ogg" ? SilentOgg(32) : read(path); });
        world.audio.OpenDevice();
    }

    // Left and right in turn, as much as there is now: the file grows faster than a busy computer reads,
    // which would never come to its end.
    std::vector<std::int16_t> Recorded() const {
        std::ifstream stream(file, std::ios::binary | std::ios::ate);
        std::vector<std::int16_t> samples(stream ? static_cast<std::size_t>(stream.tellg()) / 2 : 0);
        stream.seekg(0).read(
            reinterpret_cast<char*>(samples.data()), static_cast<std::streamsize>(samples.size() * 2));
        return samples;
    }

    // What is recorded, from the first sound on, as soon as the condition holds. Without a device that is
    // never; then what there is has to do.
    template <class Condition>
    std::vector<std::int16_t> Wait(const Condition& isEnough) {
        const auto latest = Latest();
        std::vector<std::int16_t> heard;
        do {
            heard = Recorded();
            heard.erase(heard.begin(), std::ranges::find_if(heard, [](int value) { return value != 0; }));
        } while (!isEnough(heard) && std::chrono::steady_clock::now() < latest);
        return heard;
    }

    static std::chrono::steady_clock::time_point Latest() {
        return std::chrono::steady_clock::now() + std::chrono::seconds(20);
    }

    ~Recording() override { std::filesystem::remove(file); }

    // Tests run in several processes at a time.
    const std::string file = BUILD_FOLDER "/heard" + std::to_string(getpid()) + ".raw";
    World world;
    AudioSource* source = Node::Create("player")->Add<AudioSource>();
};

TEST_F(Recording, RepeatsLoopsToTheSample) {
    source->clip = "Audio/Sound/Click";
    source->loop = true;
    source->volume = 0.5f;
    source->Play();
    const auto length = 2 * std::lround(world.audio.Find(source->clip)->seconds * 44100);
    const auto heard = Wait([&](const auto& samples) { return std::ssize(samples) > 4 * length; });
    ASSERT_GT(std::ssize(heard), 4 * length);
    EXPECT_TRUE(std::equal(heard.begin(), heard.begin() + 3 * length, heard.begin() + length));
}

TEST_F(Recording, GoesOnAfterASoundThatCannotBeDecoded) {
    source->clip = "Damaged";
    source->loop = true;
    source->Play();
    EXPECT_TRUE(source->IsPlaying()) << "the time of its clip goes on";
    AudioSource* other = Node::Create("other")->Add<AudioSource>();
    other->clip = "Audio/Sound/Click";
    other->Play();
    EXPECT_FALSE(Wait([](const auto& samples) { return !samples.empty(); }).empty());
}

TEST_F(Recording, FadesInsteadOfClicking) {
    source->clip = "Audio/Sound/BigWin";
    source->Play();
    Wait([](const auto& samples) { return samples.size() > 20'000; });
    source->Stop();
    constexpr std::ptrdiff_t kBuffer = 2 * 1024;
    auto heard = Wait([](const auto& samples) {
        return std::ssize(samples) > 2 * kBuffer &&
            std::all_of(samples.end() - kBuffer, samples.end(), [](int value) { return value == 0; });
    });
    const auto end =
        std::ranges::find_if(heard.rbegin(), heard.rend(), [](int value) { return value != 0; }).base();
    ASSERT_GT(end - heard.begin(), 20'000);
    const auto loudest = [](auto first, auto last) {
        return std::abs(
            *std::max_element(first, last, [](int a, int b) { return std::abs(a) < std::abs(b); }));
    };
    constexpr int kInaudible = 16; // a busy computer may stop the sound when it has almost ended
    EXPECT_LT(
        loudest(end - kBuffer / 64, end),
        std::max(loudest(end - 2 * kBuffer, end - kBuffer) / 20, kInaudible));
}

TEST_F(Recording, LetsSoundsPassUnheardWhileMuted) {
    source->clip = "Audio/Sound/Click";
    source->Play();
    Wait([](const auto& samples) { return !samples.empty(); }); // it is decoded
    source->Stop();
    const auto count = [this] { return static_cast<std::ptrdiff_t>(std::filesystem::file_size(file)) / 2; };
    const auto record = [&](double seconds) { // and tell the number of samples by then
        const std::ptrdiff_t end = count() + 2 * std::lround(seconds * 44100);
        for (const auto latest = Latest(); count() < end && std::chrono::steady_clock::now() < latest;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_GE(count(), end) << "the device has stopped";
        return count();
    };
    world.audio.SetMuted(true);
    const std::ptrdiff_t begin = record(0.2);
    source->Play();
    const std::ptrdiff_t end = record(world.audio.Find(source->clip)->seconds + 0.2);
    source->playsWhileMuted = true;
    source->Play();
    record(0.2);
    const auto samples = Recorded();
    const auto isSilent = [](int value) { return value == 0; };
    EXPECT_TRUE(std::all_of(samples.begin() + begin, samples.begin() + end, isSilent));
    EXPECT_FALSE(std::all_of(samples.begin() + end, samples.end(), isSilent))
        << "an ad has sounds of its own";
}

} // namespace
