#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "lobby/SettingMenu.h"
#include "shell/audio/AudioManager.h"
#include "shell/windows/BackButtonManager.h"
#include "shell/windows/WindowManager.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Settings : testing::Test, TestGame {
    Settings() {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        world.scenes.Open("MainMapNew");
        BackButtonManager::Instance().Init();
        Play(0.5);
    }
    static Node* Find(const char* path) {
        for (Node* root : World::Current().Roots()) {
            if (Node* found = root->FindDeep(path))
                return found;
        }
        return nullptr;
    }
    void Press(const char* path) {
        Node* node = Find(path);
        ASSERT_TRUE(node && node->IsActive()) << path;
        world.input.Press(node->WorldPosition());
        Play(0.1);
        world.input.Release(node->WorldPosition());
        Play(0.5);
    }
};

TEST_F(Settings, DropDownFromTheGear) {
    Press("Top/Setting");
    EXPECT_FALSE(Find("SettingMenu/Panel/Rules")->IsActive()) << "there is no machine";
    Press("SettingMenu/Panel/Music");
    EXPECT_FALSE(AudioManager::IsMusicOn());
    EXPECT_TRUE(Find("SettingMenu/Panel/Music/Off")->IsActive());
    Press("SettingMenu/Panel/Music");
    EXPECT_TRUE(AudioManager::IsMusicOn());

    world.input.Back();
    Play(0.5);
    EXPECT_FALSE(Find("SettingMenu"));
    EXPECT_FALSE(WindowManager::Instance().IsThereOpeningWindow()) << "the key has closed the menu only";

    Press("Top/Setting");
    Press("Bottom/HourBonus"); // beside the menu
    EXPECT_FALSE(SettingMenu::IsOpen());
}

} // namespace
