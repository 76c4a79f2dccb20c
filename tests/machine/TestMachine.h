#pragma once
#include "machine/MachineController.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "ui/windows/WindowManager.h"

#include <gtest/gtest.h>

// A player at a machine who has closed its rules.
struct TestMachine : testing::Test, TestGame {
    void Open(const std::string& name) {
        world.content.SetReader(ReadMachine(name));
        Enter(name);
    }
    void Enter(const std::string& name) { // with the content that the test has set
        machine.SetMachineName(name);
        world.scenes.Open("Game");
        Play(0.5);
        WindowManager::Instance().ClearAllWindows();
    }

    MachineController& machine = MachineController::Instance();
};
