#pragma once
#include "framework/SimpleSingleton.h"
#include "tables/PassExtraTargetData.h"
#include "tables/PassStageData.h"

#include <memory>
#include <string>

// The pass of a season: what its stages mean for prices and rewards, and whether the player has bought it.
class PassManager : public SimpleSingleton<PassManager> {
public:
    void LoadConfig(const std::string& bundle); // with the missions
    void CheckPassStage();

    int CurrentPassStage() const { return _passStage; }
    int FakePassStage() const { return _fakePassStage; } // by the level alone
    // The first stage holds for all who have not paid lately. Null for a stage without a row.
    const PassStageData* GetPassStageData(int stage) const;

    bool IsPassOpen() const; // a season is
    int PassLevel() const;   // 0 without a pass
    bool HasPass() const { return PassLevel() > 0; }

private:
    std::shared_ptr<const PassStageSheet> _passStageSheet;
    std::shared_ptr<const PassExtraTargetSheet> _passExtraTargetSheet;
    int _passStage = 1, _fakePassStage = 1;
};
