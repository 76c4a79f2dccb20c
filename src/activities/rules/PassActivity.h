#pragma once
#include "activities/rules/MissionActivity.h"

// A season with its pass. It waits for the missions, which bring its score.
class PassActivity : public MissionActivity {
public:
    using MissionActivity::MissionActivity;

    bool OpenActivity() override;
    void CloseActivity() override;
    bool IsFirstOpen() const override;
    void FreshData() override;
};
