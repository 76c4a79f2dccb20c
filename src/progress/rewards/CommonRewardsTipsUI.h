#pragma once
#include "progress/rules/RewardNode.h"
#include "ui/windows/PopUpControler.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class ScrollView;
class Text;
} // namespace engine

// A reward on the list.
class CommonRewardsTipsGridView : public engine::Component {
    COMPONENT(CommonRewardsTipsGridView, engine::Component)
public:
    void SetView(const RewardNode& reward);

private:
    engine::Ref<engine::Image> iconImage;
    engine::Ref<engine::Text> descText, valueText;
};

// The list of what the player has just been given. It can't wait, and it has been paid already: the credits
// only count up once it goes, however it goes, and then new cards are shown.
class CommonRewardsTipsUI : public PopUpControler {
    COMPONENT(CommonRewardsTipsUI, PopUpControler)
public:
    // Merged as they are paid.
    void SetViews(const std::vector<RewardNode>& rewards, const std::string& title, bool merge);
    void Open() override { Apply(/*overLap=*/true); }
    void Hide() override;

private:
    std::string _gridPrefab;
    engine::Ref<engine::Node> gridsParent;
    engine::Ref<engine::ScrollView> _scroll; // few rewards lie in its middle
    engine::Ref<engine::Text> titleText;
    bool _hasCredits = false, _hasCards = false;
};
