/*
 * Checks how a schema and tab-separated text become typed cells or rows of a class, and how
 * mistakes in either are reported. The fixture serves files from a map, so a test edits the map
 * and then loads through world.content. Loading a sheet uses the schema at Schema::kPath, which
 * gives the types, ranges and optional columns. Mistakes refuse a whole sheet, except for unknown
 * columns and enumeration names, which are left out.
 */
#include "config/Sheet.h"

#include "config/Schema.h"
#include "config/TableSheet.h"
#include "engine/core/World.h"
#include "tests/TestContent.h"

#include <gtest/gtest.h>

namespace {

// Merry is 4, one after Glum. The schema below repeats these numbers, and both must agree.
ENUM(Mood, Glum = 3, Merry)

struct Tables : testing::Test {
    // Members are initialised before this body runs, so the map is already filled. The reader sees
    // files that tests add later.
    Tables() { world.content.SetReader(ReadFrom(files)); }

    engine::World world;
    std::map<std::string, std::string> files{{Schema::kPath, R"(
enum Mood = Glum = 3, Merry
[Game/Test_Prize]   # a comment
name    string
id      int      1..
credits ulong
share   float    0..0.1
isOpen  bool
moods   Mood[]
mood    Mood
steps   long[]?
words   string[]?
)"}};
};

TEST_F(Tables, GiveTypedCells) {
    // The text has a byte order mark, Windows line ends and columns in another order than the
    // schema. The row "2" stops after its first cell, and the line of bare tabs is not counted as
    // a row.
    files["Excels/Game/Test_Prize.tsv"] =
        "\uFEFFid\tname\tcredits\tshare\tisOpen\tmood\tmoods\tsteps\r\n"
        "1\t\"A, \"\"B\"\"\"\t18446744073709551615\t0.1\tTRUE\tMerry\tMerry, Glum\t-5000000000,2\r\n"
        "2\r\n"
        "\t\t\r\n";
    const auto sheet = world.content.Load<Sheet>("Excels/Game/Test_Prize.tsv");
    ASSERT_TRUE(sheet) << world.content.Problems().front();
    ASSERT_EQ(sheet->RowCount(), 2u);
    EXPECT_EQ(sheet->Get<std::string>(0, "name"), "A, \"B\"") << "as spreadsheets write it";
    // The largest 64-bit number must survive exactly, which rules out a detour through a floating
    // type.
    EXPECT_EQ(sheet->Get<std::uint64_t>(0, "credits"), 18446744073709551615u);
    // The upper end of a range belongs to it: 0.1 is allowed by 0..0.1.
    EXPECT_EQ(sheet->Get<float>(0, "share"), 0.1f);
    EXPECT_TRUE(sheet->Get<bool>(0, "isOpen"));
    EXPECT_EQ(sheet->Get<Mood>(0, "mood"), Mood::Merry);
    // A list keeps the order of its cell, here 4 before 3, and can be read as plain numbers.
    EXPECT_EQ(sheet->Get<std::vector<int>>(0, "moods"), (std::vector<int>{4, 3}));
    EXPECT_EQ(
        sheet->Get<std::vector<std::int64_t>>(0, "steps"), (std::vector<std::int64_t>{-5'000'000'000, 2}));

    EXPECT_EQ(sheet->Get<int>(1, "id"), 2);
    // Cells that a short row leaves out read as zero.
    EXPECT_EQ(sheet->Get<float>(1, "share"), 0);
    EXPECT_TRUE(sheet->Get<std::vector<std::string>>(1, "words").empty())
        << "the table leaves this column out";
}

// As the build writes them from the schema.
struct PrizeData {
    int id{};
    std::vector<Mood> moods;

    // Row is a template parameter, so const and mutable rows share one list of columns. The names
    // given here must match those in the schema.
    template <class Row, class Visitor>
    static void Visit(Row& row, Visitor&& visitor) {
        visitor("id", row.id);
        visitor("moods", row.moods);
    }
};

TEST_F(Tables, GiveRowsOfAClass) {
    // An enumeration goes on after a line that ends with a comma. The star lets one section
    // describe both sheets below, and id comes from Base.
    files[Schema::kPath] = "enum Mood = Glum = 3,\n  Merry\n"
                           "[Base]\n id int\n"
                           "[Game/Test_*] PrizeData : Base\n moods Mood[]? \n";
    files["Excels/Game/Test_Prize.tsv"] = "moods\tid\nMerry,Glum\t7\n\t8\n";
    // This sheet lacks moods, which the question mark in the schema permits.
    files["Excels/Game/Test_Short.tsv"] = "id\n9\n";
    const auto prizes = world.content.Load<TableSheet<PrizeData>>("Excels/Game/Test_Prize.tsv");
    ASSERT_TRUE(prizes) << world.content.Problems().front();
    ASSERT_EQ(prizes->DataArray.size(), 2u);
    EXPECT_EQ(prizes->DataArray[0].id, 7) << "a column of the base";
    EXPECT_EQ(prizes->DataArray[0].moods, (std::vector{Mood::Merry, Mood::Glum}));
    EXPECT_EQ(world.content.Load<TableSheet<PrizeData>>("Excels/Game/Test_Short.tsv")->DataArray[0].id, 9);
}

TEST_F(Tables, SayWhatIsWrongWithTheirSchema) {
    const std::pair<const char*, const char*> cases[] = {
        {"[Game/Test_Prize", ":2: a sheet is written"},
        {"[Game/Test_Shop]", ":2: Game/Test_Shop is there twice"},
        {"id int\nid int", ":3: id is there twice"},
        {"size integer", ":2: size: there is no type \"integer\""},
        {"size int 1..x", ":2: \"x\" is not a number"},
        {"size int 1-5", ":2: \"1-5\" is neither"},
        {"size int -> Shop", ":2: size: a reference is written"},
        {"size int -> Shop.width", ": [Game/Test_Shop] size: there is no Shop.width"},
        {"size string scrambled", ":2: size: only int, long and float"},
        {"size float? scrambled", ":2: size: only int, long and float"},
        {"size:Top int scrambled", ":2: size:Top: single cells are listed below"},
        {"enum Mood Glum, Merry", ":2: an enumeration is written"},
        {"enum Mood = Glum, Merry, Glum", ":2: Mood has Glum twice"},
        {"[Game/Test_Bar] BarData : Base", ":2: Game/Test_Bar: there are no columns of Base"},
    };
    for (const auto& [line, problem] : cases) {
        // Each case gets its own Content, because exactly one problem is expected.
        engine::Content content;
        Schema::Parse("schema", "[Game/Test_Shop] \n" + std::string(line), content);
        ASSERT_EQ(content.Problems().size(), 1u) << line;
        EXPECT_TRUE(content.Problems()[0].starts_with("schema" + std::string(problem)))
            << content.Problems()[0];
    }
}

TEST_F(Tables, AreRefusedWholeNamingEveryMistake) {
    const std::string text = "id\tname\tsize\tshare\tid\tmood\tmoods\tisOpen\n"
                             "1\tgood\n"
                             "0\tA\t\t1.5\t\tSad\tGlum,,Merry\tyes\n"
                             "1x\tB\t\tnan\t\t\t\t\tmore\n"
                             "\n"
                             "99999999999\n"
                             "\n";
    const std::string path = "Excels/Game/Test_Prize.tsv";
    std::vector<std::string> problems;
    // Both lists of problems are the same vector here, so all messages arrive in one order.
    EXPECT_FALSE(Sheet::Read(path, text, *world.content.Load<Schema>(Schema::kPath), problems, problems));
    const char* expected[] = {
        ":1: size: there is no such column",
        ":1: id: this column is there twice",
        ":1: credits: this column is missing",
        ":3: id: \"0\" is outside",
        ":3: share: \"1.5\" is outside",
        ":3: mood: \"Sad\" is not one",
        ":3: moods: \"\" is not one",
        ":3: isOpen: \"yes\" is neither",
        ":4: id: \"1x\" is not a whole number",
        ":4: share: \"nan\" is not a number",
        ":4: there are more cells",
        ":5: this line is empty",
        ":6: id: \"99999999999\" is too large",
    };
    ASSERT_EQ(problems.size(), std::size(expected));
    for (std::size_t i = 0; i < problems.size(); ++i)
        EXPECT_TRUE(problems[i].starts_with(path + expected[i])) << problems[i];

    // Loading names one problem only. The unknown column, problems[0], is tolerated by the game,
    // so the first that counts is the repeated id in problems[1].
    files[path] = text;
    EXPECT_FALSE(world.content.Load<Sheet>(path));
    EXPECT_EQ(world.content.Problems(), std::vector<std::string>{problems[1]});
}

// The schedule of events is the same for all versions of the game.
TEST_F(Tables, LeaveOutWhatOnlyNewerGamesKnow) {
    const std::string path = "Excels/Game/Test_Prize.tsv";
    files[path] = "id\tname\tcredits\tshare\tisOpen\tmood\tmoods\tsize\n1\tA\t5\t\t\tProud\t\t9\n";
    const auto sheet = world.content.Load<Sheet>(path);
    ASSERT_TRUE(sheet);
    EXPECT_EQ(sheet->Get<std::uint64_t>(0, "credits"), 5u);
    // The unknown name "Proud" becomes 0, which is neither Glum (3) nor Merry (4), so code that
    // reads a mood must cope with it.
    EXPECT_EQ(sheet->Get<int>(0, "mood"), 0);
    EXPECT_FALSE(sheet->Has("size"));
}

} // namespace
