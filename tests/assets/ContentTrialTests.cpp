#include "assets/ContentTrial.h"

#include "engine/core/Bundle.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

// Players have no more than what is built in: no texts and pictures of events.
TEST(ContentTrial, FindsNoFaultInTheGamesOwnTables) {
    TestGame game;
    game.world.application.contentFolder = BUILD_FOLDER "/content";
    const auto builtIn = engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle");
    ASSERT_TRUE(builtIn);
    std::map<std::string, std::string> tables;
    AssetSources::LiveUpdate update;
    for (const std::string& path : builtIn->Names()) {
        if (!path.ends_with(".tsv"))
            continue;
        tables[path] = builtIn->Read(path).value();
        update.assetMap[AssetSources::GetPathInAssetBundle(path)] = "tables";
    }
    update.bundles["tables"] = engine::Bundle::Open("tables", engine::Bundle::Pack(tables));
    EXPECT_EQ(ContentTrial::FindFault(update), "");
}
