#pragma once
#include "cards/rules/SummaryHold.h"
#include "cards/season/CardSysPopWindow.h"
#include "framework/Callback.h"
#include "progress/rules/RewardNode.h"
#include "store/StoreTipsExtraGrid.h"

#include <optional>
#include <vector>

namespace engine {
class Text;
}

struct CardSysRewards {
    struct Line {
        RewardNode reward;
        int count = 0; // how often the player got it
    };
    std::vector<Line> lines;
    std::string desc{};
    Callback<> onCollectClick{}, onLaterClick{}; // without the second one nothing can be put off
};

class CardSysRewardTipsGrid : public StoreTipsExtraGrid {
    COMPONENT(CardSysRewardTipsGrid, StoreTipsExtraGrid)
public:
    void SetGrid(const RewardNode& reward, int count);

private:
    engine::Ref<engine::Text> countText;
};

// What wheel or claw machine have paid: it is about CardSysRewards. New cards come when the last of these
// lists has closed.
class CardSysRewardTips : public CardSysPopWindow {
    COMPONENT(CardSysRewardTips, CardSysPopWindow)
public:
    void Show() override;
    void Hide() override;

    void OnCollectClick();
    void OnLaterClick();

private:
    engine::Ref<engine::Text> _descText;
    engine::Ref<engine::Node> _gridsRoot, _laterClickBtnGob;
    bool _hasPackage = false, _hasCredits = false;
    std::optional<SummaryHold> _hold; // while it is open
};
