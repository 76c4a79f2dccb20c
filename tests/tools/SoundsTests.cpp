// The build of sounds and music.
#include "MakerTest.h"
#include "engine/audio/Audio.h"
#include "engine/core/Content.h"

namespace fs = std::filesystem;

namespace {

struct Sounds : MakerTest {
    Sounds() : MakerTest("sound/sounds.py", "SOUND") {}

    void Write(const std::string& text) { MakerTest::Write("a.sounds", text); }
};

TEST_F(Sounds, NameAllMistakesByLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"play marimbo : c5", "marimba"},
        {"play marimba : c5 h5", "h5"},
        {"play marimba vol=loud : c5", "loud"},
        {"drum snair : x..x", "snare"},
        {"comp piano : x...", "chords"},
        {"make strike body=gold", "gold"},
        {"make noise dur=1 ring=2", "ring"},
        {"play marimba : $figure", "figure"},
        {"tempo = quick", "quick"},
        {"tmpo = 100", "tmpo"},
        {"fx = revrb 30", "revrb"},
        {"class = whisper", "whisper"},
        {"loop = yes", "bars"},
        {"marimba c5", "layer"},
        {"play : c5", "layer"},
        {"play marimba in=0 : c5", "bars"},
        {"play marimba : {n+}", "{n+}"},
        {"tempo = 0", "tempo"},
    };
    std::string recipes = "[levels]\neffect = -21\n";
    int line = 2;
    for (const auto& [mistake, hint] : cases)
        recipes += "[S" + std::to_string(++line) + "{1..1}]\nplay marimba : c5 \\\n  e5\n" + mistake + "\n";
    Write(recipes + "[S31 : _Nobody]\n");
    const std::string errors = Run("--check");
    line = 2;
    for (const auto& [mistake, hint] : cases) {
        line += 4;
        const std::size_t found = errors.find("a.sounds:" + std::to_string(line) + ": ");
        ASSERT_NE(found, std::string::npos) << mistake << "\n" << errors;
        EXPECT_LT(errors.find(hint, found), errors.find('\n', found)) << errors;
    }
    EXPECT_EQ(std::ranges::count(errors, '\n'), std::size(cases) + 1) << errors;
}

TEST_F(Sounds, KeepTheFolderAsDescribed) {
    const std::string levels = "[levels]\nui = -25\nmusic = -33\n";
    const std::string click = "[Click]\nclass = ui\nmake strike body=wood hits=3 over=0.1 vary=0.2\n";
    Write(
        levels + click + "[Tick{1..2}]\nclass = ui\nmake strike body=tick f={n}\n" +
        "[Wind]\nclass = music\nloop = 0.5\nmake noise\n");
    const fs::path out = folder / "out", audio = out / "Audio";
    ASSERT_EQ(Run(out), "");
    engine::Content content;
    const auto wind = engine::AudioClip::Parse("Wind", Read(audio / "Music/Wind.ogg"), content);
    EXPECT_EQ(wind ? wind->seconds : 0, 0.5);

    const auto time = fs::last_write_time(audio / "Sound/Click.ogg");
    const std::string tick = Read(audio / "Sound/Tick1.ogg");
    Write(levels + click + "[Tick1]\nclass = ui\nmake strike body=glass\n");
    ASSERT_EQ(Run(out), "");
    EXPECT_EQ(fs::last_write_time(audio / "Sound/Click.ogg"), time) << "unchanged";
    EXPECT_NE(Read(audio / "Sound/Tick1.ogg"), tick);
    EXPECT_FALSE(fs::exists(audio / "Sound/Tick2.ogg"));
    EXPECT_FALSE(fs::exists(audio / "Music/Wind.ogg"));

    ASSERT_EQ(Run(folder / "again", "other-cache"), "");
    EXPECT_EQ(Read(folder / "again/Audio/Sound/Click.ogg"), Read(audio / "Sound/Click.ogg"));

    Write(
        levels + "[Click]\nclass = ui\nmake strike body=gold\n" +
        "[Tick1]\nclass = ui\nmake strike body=glass\n[Tock]\nclass = ui\nmake strike body=tick\n" +
        "[Mute]\nclass = ui\nmake noise dur=0\n");
    const std::string errors = Run(out);
    EXPECT_NE(errors.find("gold"), std::string::npos) << errors;
    EXPECT_NE(errors.find("[Mute]"), std::string::npos) << errors;
    for (const char* sound : {"Click", "Tick1", "Tock"})
        EXPECT_TRUE(fs::exists(audio / "Sound" / (sound + std::string(".ogg"))))
            << "one mistake costs no other";
}

} // namespace
