#pragma once
#include "engine/core/Component.h"
#include "engine/widgets/ListView.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class SimpleCountDown;
struct ClubDailyBonusUpdateData;

// Members check in once a day, and get points after some days. This block of the club's window tells how far
// the player is.
class ClubDailyBonusInfo : public engine::Component {
    COMPONENT(ClubDailyBonusInfo, engine::Component)
public:
    void UpdateShowInfo(const ClubDailyBonusUpdateData& data);

    void OnCheckInClick();
    void OnCollectClick();
    void OnCheckedInClick();
    void OnLockedClick();
    void OnDetailClick();

private:
    void ShowTip(const std::string& text);

    engine::Ref<engine::Node> _normalBlock, _lockedBlock; // for members, for all others
    engine::Ref<engine::Node> _canCheckIn, _cannotCheckIn, _allReached;
    engine::Ref<engine::Node> _collect, _progress; // one of them
    engine::Ref<engine::Image> _progressBar;
    engine::Ref<engine::Text> _progressText, _days, _rewards;
    engine::Ref<SimpleCountDown> _nextDay;
    engine::Ref<engine::Node> _tipAnchor;
    engine::Ref<engine::Node> _detialView; // made when it is first wanted
};

// All that checking in brings, above the window.
class ClubDailyDetialView : public engine::Component, public engine::ListSource {
    COMPONENT(ClubDailyDetialView, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;
    void Close();

private:
    int CellCount() override;
    float CellSize(int /*index*/) override { return 132; }
    engine::Node* ShowCell(engine::ListView& list, int index) override;

    engine::Ref<engine::Text> _totalDays;
    engine::Ref<engine::ListView> _list;
    std::string _itemTemplate;
};

// What a number of days brings.
class ClubDailyDetialItem : public engine::Component {
    COMPONENT(ClubDailyDetialItem, engine::Component)
public:
    void Init(int index);
    void OnCollectClick();

private:
    engine::Ref<engine::Text> _description, _progressText, _rewards;
    engine::Ref<engine::Image> _progressBar;
    engine::Ref<engine::Node> _progress, _canCollect, _collected; // one of them
    int _itmeIndexs = -1;
};
