#pragma once
#include "ui/windows/PopUpControler.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

class ClubDailyBonusInfo;
class ClubGetPointsRulesView;
class SimpleCountDown;
struct ClubStageChangeEvent;

// The club: how far the next stage is, how long those reached last, and what members have. Nobody sees it
// while the server is asked for the time; without an answer it closes.
class ClubSystemView : public PopUpControler {
    COMPONENT(ClubSystemView, PopUpControler)
public:
    void Open() override { OpenWindow(/*forceToOpen=*/false); }
    void OpenWindow(bool forceToOpen);
    void Show() override;
    void Hide() override;

    engine::Node* PopWindowInClub(const std::string& path); // above all else; null without such a template
    void SetBuffTips(engine::Node* anchor, const std::string& text); // in a bubble that goes by itself

    void OnLevelUpBuffClick();
    void OnHourlyBuffClick();
    void OnGetPointsClick();
    void OnStoreClick();
    void OnInfoClick();
    void OnInfoCloseClick();

private:
    void OnBack();
    void OnStageChange(const ClubStageChangeEvent&) { RefreshClubLobby(); }
    void FollowServerTime();
    engine::Step HideMachines();
    void RefreshClubLobby();
    void UpdateProgress();
    void UpdateDailyState();
    engine::Step HideBuffTips();

    engine::Ref<engine::Image> _bar;
    engine::StepHandle _filling;
    engine::Ref<engine::Text> _barText, _description;
    engine::Ref<engine::Node> _stageOne, _stageTwo; // to be seen while that stage lasts
    engine::Ref<SimpleCountDown> _stageOneCountDown, _stageTwoCountDown;
    std::vector<engine::Ref<engine::Node>> _locks; // for those outside of the club
    engine::Ref<engine::Text> _levelUpRatio, _hourlyRatio;
    engine::Ref<engine::Node> _levelUpTipAnchor, _hourlyTipAnchor;
    engine::Ref<engine::Node> _tip;
    engine::Ref<engine::Text> _tipText;
    engine::StepHandle _tipTime;

    engine::Ref<ClubDailyBonusInfo> _dailyBonus;
    engine::Ref<ClubGetPointsRulesView> _rulesView;
    engine::Ref<engine::Node> _info;
    engine::Ref<engine::Node> _popParent; // of all that lies above the window, the last one on top
};
