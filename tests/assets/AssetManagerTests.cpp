/*
 * Checks in which order AssetManager searches its sources for a table: live update, then packaged
 * bundles, then built-in content. Each table has one cell that names its origin, so OriginOf tells
 * which source has won. The files have to be written before Start, which opens the sources. The
 * second test damages one source at a time and expects the next one to step in with a single
 * warning.
 */
#include "assets/AssetManager.h"

#include "tests/assets/AssetGame.h"
#include "utility/EncryptUtility.h"

namespace {

struct Assets : AssetGame {
    static std::string Pack(const std::string& sheet, const std::string& origin) {
        return engine::Bundle::Pack({{sheet, Table(origin)}});
    }
};

TEST_F(Assets, OfWorkbooksComeFromTheFirstPlaceThatHasThem) {
    const std::string builtIn = Table("built in");
    Write(
        "content/resources.bundle",
        engine::Bundle::Pack(
            {{Schema::kPath, kSchema},
             {"Excels/Test/Places_Lucky.tsv", builtIn},
             {"Excels/Test/Places_Misc.tsv", builtIn},
             {"Excels/Test/Places_Jackpot.tsv", builtIn},
             {"Excels/Test/Places_Pool.tsv", builtIn},
             {"ExcelsIOS/Test/Places_Trends.tsv", builtIn}}));
    // Pool is in all three sources, Lucky in two and Jackpot in one, so each step of the search
    // decides one of them. Misc is built in under Excels but packaged under ExcelsIOS, and the
    // packaged one still wins.
    const std::string packaged = engine::Bundle::Pack(
        {{"Excels/Test/Places_Lucky.tsv", Table("packaged")},
         {"Excels/Test/Places_Pool.tsv", Table("packaged")}});
    Write("content/packaged/places_excel", EncryptUtility::AES_Encrypt(packaged));
    Write(
        "content/packaged/places_excelios",
        EncryptUtility::AES_Encrypt(Pack("ExcelsIOS/Test/Places_Misc.tsv", "packaged")));
    Write("data/LiveUpdate/LiveUpdateVersion", "3.43.5");
    // The map has paths in small letters, without ending and below assets/resources, each followed
    // by the name of its bundle.
    Write("data/LiveUpdate/3.43.5/AssetMap.txt", "assets/resources/excels/test/places_pool,tables\n");
    Write("data/LiveUpdate/3.43.5/BundleInfo.txt", "3.43.5\ntables,\n");
    Write("data/LiveUpdate/3.43.5/tables", Pack("Excels/Test/Places_Pool.tsv", "live update"));

    Start();
    EXPECT_EQ(OriginOf("Pool"), "live update");
    EXPECT_EQ(OriginOf("Lucky"), "packaged");
    EXPECT_EQ(OriginOf("Misc"), "packaged") << "in a folder of either kind";
    EXPECT_EQ(OriginOf("Jackpot"), "built in");
    EXPECT_EQ(OriginOf("Trends"), "built in");
    EXPECT_EQ(OriginOf("Other"), "nowhere");
    EXPECT_EQ(warnings, std::vector<std::string>());
}

TEST_F(Assets, ComeFromTheNextPlaceIfABundleIsDamaged) {
    const std::string sheet = "Excels/Test/Places_Lucky.tsv";
    Write(
        "content/resources.bundle",
        engine::Bundle::Pack({{Schema::kPath, kSchema}, {sheet, Table("built in")}}));
    Write("data/LiveUpdate/3.43.5/AssetMap.txt", "assets/resources/excels/test/places_lucky,tables\n");

    const std::string bundle = Pack(sheet, "packaged"), cipher = EncryptUtility::AES_Encrypt(bundle);
    const std::string update = Pack(sheet, "live update");
    Write(
        "data/LiveUpdate/3.43.5/BundleInfo.txt",
        "3.43.5\ntables," + EncryptUtility::GetSha256Text(update) + "\n");
    std::string changed = update;
    // One flipped bit leaves the length as it was, but the SHA-256 no longer fits the one in
    // BundleInfo.txt.
    changed[31 + sheet.size() + changed[28]] ^= 1; // in the table
    const struct {
        const char* fault;
        std::optional<std::string> packaged, liveUpdate; // the damaged one
    } cases[] = {
        {"truncated", cipher.substr(0, cipher.size() / 2), {}},
        {"truncated within a block", cipher.substr(0, cipher.size() - 1), {}},
        {"empty", "", {}},
        {"of another version", EncryptUtility::AES_Encrypt(bundle, "003042Kx4nRw8ZpE"), {}},
        {"not encrypted", bundle, {}},
        {"no bundle", EncryptUtility::AES_Encrypt("nothing"), {}},
        {"truncated", {}, update.substr(0, update.size() / 2)},
        {"empty", {}, ""},
        {"changed", {}, changed},
    };
    for (const auto& c : cases) {
        Write("content/packaged/places_excel", c.packaged.value_or(cipher));
        Write("data/LiveUpdate/3.43.5/tables", c.liveUpdate.value_or(""));
        // With no version in this file the live update doesn't count, so a damaged packaged bundle
        // leads straight to the built-in table. In the other cases the packaged bundle is whole
        // and has to step in.
        Write("data/LiveUpdate/LiveUpdateVersion", c.liveUpdate ? "3.43.5" : "");
        warnings.clear();
        Start();
        EXPECT_EQ(OriginOf("Lucky"), c.packaged ? "built in" : "packaged") << c.fault;
        EXPECT_EQ(OriginOf("Other"), "nowhere");
        // One warning for each damaged bundle, although two tables have been looked up. The list
        // is cleared before Start, since opening the sources may already warn.
        EXPECT_EQ(warnings.size(), 1u) << c.fault << testing::PrintToString(warnings);
    }
}

} // namespace
