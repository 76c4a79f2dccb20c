/*
 * Copies, renames, appends to and deletes real files in a temporary folder that the fixture
 * creates for each test and removes afterwards. Failures come back as false, and Read shows what
 * is on disk after each step.
 */
#include "utility/FileHelper.h"

#include "engine/core/Files.h"
#include "utility/FileStreamUtility.h"

#include <gtest/gtest.h>

namespace {

struct FileHelpers : testing::Test {
    ~FileHelpers() override { std::filesystem::remove_all(folder); }

    std::optional<std::string> Read(const std::string& name) {
        return FileHelper::ReadFromStreamingAsset(folder + name);
    }

    // The slash at the end lets the tests append bare file names.
    const std::string folder = FileHelper::CreateFolder(testing::TempDir(), "filehelper/new") + '/';
};

TEST_F(FileHelpers, NeverTakeAnotherFilesPlace) {
    engine::ReplaceFile(folder + "guest", "guest");
    engine::ReplaceFile(folder + "friend", "friend");
    EXPECT_FALSE(FileHelper::CopyFile(folder + "guest", folder + "friend"));
    EXPECT_FALSE(FileHelper::RenameFile(folder + "guest", folder + "friend"));
    // A missing source must not leave an empty target behind, which the nullopt for "copy" checks
    // below.
    EXPECT_FALSE(FileHelper::CopyFile(folder + "nobody", folder + "copy"));
    EXPECT_FALSE(FileHelper::RenameFile(folder + "nobody", folder + "copy"));
    EXPECT_EQ(Read("guest"), "guest");
    EXPECT_EQ(Read("friend"), "friend");
    EXPECT_EQ(Read("copy"), std::nullopt);

    EXPECT_TRUE(FileHelper::CopyFile(folder + "guest", folder + "copy"));
    EXPECT_TRUE(FileHelper::RenameFile(folder + "guest", folder + "moved"));
    EXPECT_EQ(Read("copy"), "guest");
    EXPECT_EQ(Read("moved"), "guest");
    EXPECT_EQ(Read("guest"), std::nullopt);
    EXPECT_FALSE(FileHelper::RenameFile(folder + "copy", folder + "no/folder")) << "the disk refuses";
}

TEST_F(FileHelpers, GrowTextsLineByLine) {
    for (const char* line : {"one", "two"}) {
        // Each round opens the file anew, so the second line survives only because opening
        // appends. Closing comes before the next opening and the final Read.
        std::ofstream stream = FileStreamUtility::CreateFileStream(folder + "text");
        FileStreamUtility::WriteFile(stream, line);
        FileStreamUtility::CloseFile(stream);
    }
    EXPECT_EQ(Read("text"), "one\ntwo\n");
    FileStreamUtility::DeleteFile(folder + "text");
    // Deleting a file that is already gone passes silently.
    FileStreamUtility::DeleteFile(folder + "text");
    EXPECT_EQ(Read("text"), std::nullopt);
}

} // namespace
