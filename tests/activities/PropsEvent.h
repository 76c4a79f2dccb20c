#pragma once
#include "activities/rules/ActivityManager.h"
#include "assets/AssetManager.h"
#include "config/ActivityConfig.h"
#include "core/spin/CoreMachine.h"
#include "framework/NetworkTimeHelper.h"
#include "tests/TestGame.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"

// An open event with props, with its real texts, by the rules alone.
template <class Activity>
struct PropsEvent : TestGame {
    PropsEvent(ActivityType type, const std::string& bundle) {
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        machine.emplace("M1", UserMachineData::Instance());
        PlayerTrials::Download(bundle);
        UserBasicData::Instance().SetUserLevelData({20, 0}, /*save=*/true);
        row.ID = 1;
        row.Type = type;
        row.BundleName = bundle;
        row.ActivityValue = "10";
        row.StartDate = NetworkTimeHelper::Instance().GetNowTimeStampLong();
        row.EndDate = row.StartDate + 7 * 86'400;
        Open();
    }

    void Open() { // as the game does when it starts
        ActivityManager::Instance().OpenActivity(row);
        event = Activity::Opened();
    }
    void Spin(int times, std::uint64_t bet = 10'000, int betIndex = 4) {
        const CoreSpinResult result(SpinResultType::Win, *machine, machine->MakeSpinInput(bet));
        for (int i = 0; i < times; ++i)
            spinFollowers.bookRound.Raise({machine->Name(), bet, 0, WinType::None, result, betIndex});
    }
    std::uint64_t Credits() const { return CreditsManager::Instance().Credits(); }

    ActivityData row;
    engine::Ref<Activity> event;
    std::optional<CoreMachine> machine;
};
