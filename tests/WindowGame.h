/*
 * Opens the lobby scene on the built resources, clears the windows and then lets a test act as a
 * player does. Pressing, going back and leaving each end with half a second of play, so a test can
 * ask right afterwards which window is open or what was gained.
 */
#pragma once
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "shell/windows/BackButtonManager.h"
#include "tests/PopViews.h"
#include "tests/TestGame.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"

#include <gtest/gtest.h>

// A player in the lobby, where no window has opened yet.
struct WindowGame : testing::Test, TestGame {
    WindowGame() {
        using engine::Bundle, engine::Content;
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        BringPopViews(world);
        world.scenes.Open("MainMapNew");
        Play(0.5);
        WindowManager::Instance().ClearAllWindows();
        BackButtonManager::Instance().Init();
        world.application.onOpenPage.Add(&reader, [this](const std::string& page) { pages.push_back(page); });
        // Taken last, so that Gain() leaves out whatever the start itself has changed.
        firstCredits = CreditsManager::Instance().Credits();
    }

    void Press(const char* control, int times = 1) {
        for (int i = 0; i < times; ++i)
            Tap(control);
        Play(0.5); // until windows have come and gone
    }
    void PressBack() {
        world.input.Back();
        Play(0.5);
    }
    void LeaveAndComeBack() {
        world.input.Pause();
        // A frame of no length, which the game gets while it is paused.
        world.Frame(0);
        world.input.Resume();
        Play(0.5);
    }
    bool IsOpen(const char* window) const { return world.status.Is("window", window); }
    // Unsigned, so credits below firstCredits wrap round to a huge number.
    std::uint64_t Gain() const { return CreditsManager::Instance().Credits() - firstCredits; }

    engine::Object reader;
    std::vector<std::string> pages; // that the game has shown in the browser
    std::uint64_t firstCredits = 0;
};
