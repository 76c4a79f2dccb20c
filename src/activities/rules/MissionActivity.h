#pragma once
#include "activities/rules/ActivityBase.h"
#include "tables/SystemType.h"

#include <string>
#include <vector>

// Opens machines early to all who know the missions. Others are told that these will open them.
class MissionActivity : public ActivityBase {
public:
    explicit MissionActivity(const ::ActivityData& data);

    bool OpenActivity() override;
    void CloseActivity() override;
    bool IsFirstOpen() const override;
    void FreshData() override;

private:
    std::vector<std::string> Machines() const;
    void OnSystemOpen(SystemType type);
};
