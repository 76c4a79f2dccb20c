/*
 * Tries out live updates in memory, without files or a server, and checks which faults
 * ContentTrial finds in them. The tables come from the built-in bundle, so an update differs from
 * what the game has only by the change that a test makes. FindFault puts the files into one
 * bundle, maps each path to it and returns the message, which is empty if the update can be used.
 */
#include "assets/ContentTrial.h"

#include "engine/core/Bundle.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

using Files = std::map<std::string, std::string>;

// Live updates for a game with all that is built in, but no texts and pictures of events.
struct ContentTrials : testing::Test {
    ContentTrials() { game.world.application.contentFolder = BUILD_FOLDER "/content"; }

    static std::string FindFault(const Files& files) {
        AssetSources::LiveUpdate update;
        for (const auto& [path, text] : files)
            update.assetMap[AssetSources::GetPathInAssetBundle(path)] = "tables";
        update.bundles["tables"] = engine::Bundle::Open("tables", engine::Bundle::Pack(files));
        return ContentTrial::FindFault(update);
    }

    TestGame game;
    const std::shared_ptr<const engine::Bundle> builtIn =
        engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle");
};

TEST_F(ContentTrials, FindNoFaultInTheGamesOwnTables) {
    Files tables;
    // All tables go into one update, so the rules of the trial have to hold for everything that
    // the game itself is built with.
    for (const std::string& path : builtIn->Names()) {
        if (path.ends_with(".tsv"))
            tables[path] = builtIn->Read(path).value();
    }
    EXPECT_EQ(FindFault(tables), "");
}

TEST_F(ContentTrials, RefuseTablesWithWhichNobodyCouldPlay) {
    // A line break stands for all rows: the first one ends the header, and the loop below cuts the
    // text from there on.
    const std::string all = "\n"; // rows
    // In each case the first place with the old text is changed, and the message has to contain
    // the fault; an empty fault means that the update is accepted. For example, 0.75,0.7 in
    // M2_Payout becomes 0.75,1 and is refused. Some pairs mark a limit: M81 may use the symbol of
    // M70 but M87 may not, and M87_Audio may lose its rows but M66_NearHit may not.
    const struct {
        std::string path, old, changed, fault;
    } cases[] = {
        {"Machine/M101_Reel", all, "", "nobody can play this machine: reel 1 is too short"},
        {"Machine/M70_Symbol", "0.04,0.04,", "0.04,", "Cloud needs symbols that it turns into"},
        {"Machine/M91_Symbol",
         "0.04,0.04,0.08,0.1,0.12,0.14,0.155,0.155,0.16,0.012",
         "0,0,0,0,0,0,0,0,0,0",
         "Rubble needs symbols that it turns into"},
        {"Machine/M17_Basic", "\tSymbolProb", "\tSymbolPorb", "MultiLineMethod: needs prepared spins"},
        {"Machine/M81_Basic", "Game/M81/Symbol", "Game/M81/Cymbal", "there is no Game/M81/Cymbal.json"},
        {"Machine/M81_Basic", "Game/M81/Symbol", "Game/M70/Symbol", ""},
        {"Machine/M81_Basic", "Game/M81/Symbol", "Game/M81/Title", "Title.json is no PuzzleSymbolBase"},
        {"Machine/M87_Basic", "Game/M87/Symbol", "Game/M70/Symbol", "is no DemonHunterPuzzleSymbol"},
        {"Machine/M87_Basic", "ReelFramePrefab", "ReelFrame", "DemonHunter needs one"},
        {"Machine/M91_Basic",
         ",Game/M91/ExtraReel",
         "",
         "SmallGamePrefabs: needs the view and its extra reel"},
        {"Game/GameSetting_MapSetting", "GamePanel\tM91,M92", "GamePanel\tM92", "must name M91"},
        {"Machine/M2_Payout", "0.75,0.7", "0.75,1", "freeSpinHits: with a last one of 1"},
        {"Machine/M12_Payout", "0.25,0.3", "0.25,0", "freeSpinStopProbs: with a last one of 0"},
        {"Machine/M12_Payout", "0.392\t\t\t", "0.392\t\t0\t", ""}, // of a win that starts none
        {"Machine/M22_Payout", "0,0.6", "0,1", ""},                // nor does this one
        {"Machine/M22_Payout", "0.1,0.6", "0.1,1", "rewindHits: each payout row"},
        {"Machine/M10_Payout", "WheelMill,WheelTulip", "WheelMill", "MillWheels.json has 2 to turn"},
        {"Machine/M10_WheelRings", "5,3,1\t113\t225,225,270", "5,3\t113\t225,225", "the wheel has 3 rings"},
        {"Machine/M20_Basic", "TapBoxTotalBoxNum\t15", "TapBoxTotalBoxNum\t16", "the last of 15 boxes"},
        {"Machine/M92_Basic", "8,10,15", "8,10,20", "must be the numbers on the signs"},
        {"Machine/M66_NearHit", all, "", "has no rows"},
        {"Machine/M87_Audio", all, "", ""},
        {"Game/GameSetting_MachineUnlockSetting", all, "", "has no rows"},
    };
    for (const auto& [name, old, changed, fault] : cases) {
        const std::string path = "Excels/" + name + ".tsv";
        std::string text = builtIn->Read(path).value();
        const std::size_t place = text.find(old);
        // If a table is edited and no longer has the old text, the test stops here with its path;
        // replace would throw for a place that doesn't exist.
        ASSERT_NE(place, text.npos) << path;
        text.replace(place, old == all ? text.npos : old.size(), changed);
        const std::string found = FindFault({{path, text}});
        // An empty fault needs its own check, because find gives 0 for an empty text and so any
        // message would pass.
        EXPECT_TRUE(fault.empty() ? found.empty() : found.find(fault) != found.npos) << path << ": " << found;
    }
}

TEST_F(ContentTrials, LookForNewViewsInTheUpdateToo) {
    const std::string settings = "Excels/Machine/M81_Basic.tsv", view = "Game/M81/Symbol";
    std::string text = builtIn->Read(settings).value();
    text.replace(text.find(view), view.size(), "Game/M81/NewSymbol");
    // The view has a name that isn't built in and comes in the same update as the table that asks
    // for it. Its text is a copy of the view that M81 has, so the only thing that is new is the
    // place where it is found.
    EXPECT_EQ(
        FindFault({{settings, text}, {"Game/M81/NewSymbol.json", builtIn->Read(view + ".json").value()}}),
        "");
}

} // namespace
