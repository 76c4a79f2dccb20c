// The pictures' build.
#include "MakerTest.h"

namespace fs = std::filesystem;

namespace {

struct Art : MakerTest {
    Art() : MakerTest("art/art.py", "ART") {}
};

TEST_F(Art, NamesAllMistakesAtOnce) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("icon": "noto:dragn-face")", "dragon-face"},
        {R"("icon": "lotus", "plate": "orbit")", "no plate"},
        {R"("icon": "lotus", "tone": "rubi")", "ruby"},
        {R"("icon": "noto:artist-dark")", "artist"},
        {R"("icon": "own:penny")", "own"},
        {R"("icon": "own:brokn")", "broken"},
        {R"("icon": "own:broken")", "mismatched tag"},
        {R"("letter": "K", "colour": "ruby")", "colour"},
        {R"("buton": "go")", "button"},
        {R"("button": "go", "height": "tall")", "tall"},
    };
    // The hint doubles as the recipe's name, so a message can be found by it; two cases must
    // therefore not share a hint.
    std::string recipes;
    for (const auto& [recipe, hint] : cases)
        recipes += (recipes.empty() ? "\"" : ",\n\"") + std::string(hint) + "\": {" + recipe + "}";
    Write("Symbols/M7.json", "{" + recipes + "}");
    Write("own/broken.svg", "<svg viewBox=\"0 0 9 9\"><g></svg>");
    Write("UI.json", "{\n\"glow\": \"glow\"\n\"pill\": \"pill\" }");
    const std::string errors = Run("--check");
    for (const auto& [recipe, hint] : cases) {
        const std::string place = "Symbols/M7.json: " + std::string(hint) + ": ";
        const std::size_t found = errors.find(place);
        ASSERT_NE(found, std::string::npos) << recipe;
        // The search starts behind the name, which itself contains the hint, and must succeed
        // before the line ends; a hint in another message's line, or none at all (npos), fails.
        EXPECT_LT(errors.find(hint, found + place.size()), errors.find('\n', found)) << errors;
    }
    EXPECT_NE(errors.find("UI.json: line 3"), std::string::npos);
    // One line for each of the ten recipes and one for UI.json, eleven in all, so no mistake may
    // bring a second message.
    EXPECT_EQ(std::ranges::count(errors, '\n'), std::size(cases) + 1) << errors;
}

TEST_F(Art, KeepsTheFolderAsDescribed) {
    Write("Symbols/M7.json", R"({ "King": { "letter": "K" } })");
    // The star is filled from the list, so this one entry makes button_go and button_ruby.
    Write("UI.json", R"({ "button_*": { "button": ["go", "ruby"], "height": 64 }, "glow": "glow" })");
    const fs::path out = folder / "out", images = out / "Images";
    ASSERT_EQ(Run(out), "");
    for (const char* file :
         {"Symbols/M7/King.png", "Symbols/M7/King_Blur.png", "UI/button_go.png", "UI/glow.png"})
        EXPECT_EQ(Read(images / file).substr(1, 3), "PNG") << file;
    EXPECT_NE(Read(images / "UI/slices.json").find("\"button_ruby\": {\"slice\": ["), std::string::npos);

    const auto time = fs::last_write_time(images / "UI/button_go.png");
    const std::string king = Read(images / "Symbols/M7/King.png");
    Write("Symbols/M7.json", R"({ "King": { "letter": "K", "tone": "ruby" } })");
    // ruby leaves the list and glow loses its entry, so their pictures must go, while button_go
    // must not even be written again.
    Write("UI.json", R"({ "button_*": { "button": ["go"], "height": 64 } })");
    ASSERT_EQ(Run(out), "");
    EXPECT_EQ(fs::last_write_time(images / "UI/button_go.png"), time) << "unchanged";
    EXPECT_NE(Read(images / "Symbols/M7/King.png"), king);
    EXPECT_FALSE(fs::exists(images / "UI/button_ruby.png"));
    EXPECT_FALSE(fs::exists(images / "UI/glow.png"));

    Write("Symbols/M7.json", R"({ "Ace": { "letter": "A" } })");
    // A list that can't be read must not pass for an empty one, or button_go.png would be deleted
    // as button_ruby.png was above.
    Write("UI.json", "{");
    EXPECT_NE(Run(out), "");
    EXPECT_TRUE(fs::exists(images / "Symbols/M7/Ace.png")) << "one mistake costs no other picture";
    EXPECT_TRUE(fs::exists(images / "UI/button_go.png"));
}

} // namespace
