#pragma once
#include "engine/core/Json.h"

#include <gtest/gtest.h>
#include <sys/types.h>

#include <string>
#include <vector>

// From the lobby. The dialog remembers the name that was typed last.
inline const std::string kAskToLogIn =
    "press Top/Setting\nwait 1\npress SettingMenu/Settings\nwait 1\n"
    "press Settings/Facebook\nwait 1\npress FacebookLoginUI/Login\nwait 1\n";
inline const std::string kLogIn = kAskToLogIn + "press LoginDialogUI/Name\ntype Ann\npress LogIn\n";
inline const std::string kLogInAgain = kAskToLogIn + "press LogIn\n";

// The lobby greets this player without a window, and nobody asks him today how he likes the game.
void HasSeenAllWindows();

// The program as players and scripts start it.
struct Programs : testing::Test {
    Programs();

    pid_t Start(const std::string& script, const std::string& options = "");
    int Play(const std::string& script, const std::string& options = "");
    std::vector<engine::Json> States(); // that the script has asked for

    // A player who was in that machine last, and who is far from a new level.
    void Begin(const std::string& machine, const std::string& device = "data");

    const std::string folder = testing::TempDir() + "program/";
};
