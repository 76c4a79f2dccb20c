#pragma once
#include "engine/core/Component.h"
#include "social/rules/ClubConfig.h"

#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

// A way to get points.
class RulesCell : public engine::Component {
    COMPONENT(RulesCell, engine::Component)
public:
    void Init(const RulesData& rule);

    void OnBuyClick();  // to the store
    void OnPassClick(); // to the missions

    GetPointsWay way = GetPointsWay::Spin;

private:
    engine::Ref<engine::Text> _description, _giftPoints, _progressText;
    engine::Ref<engine::Node> _progress;
    engine::Ref<engine::Image> _progressBar;
};

// How to get points, in the club's window.
class ClubGetPointsRulesView : public engine::Component {
    COMPONENT(ClubGetPointsRulesView, engine::Component)
public:
    void OnEnable() override;
    void Close();

private:
    std::vector<engine::Ref<RulesCell>> RulesCells;
};
