#pragma once
#include "engine/view/Atlas.h"
#include "engine/widgets/ListView.h"
#include "social/friends/FriendUIBehaviour.h"
#include "social/rules/FriendManager.h"

namespace engine {
class Button;
class Image;
class Text;
class TextInput;
class Toggle;
} // namespace engine

class CoinCollectController;

// A page of the friends' window: those who may get a gift, or gifts that wait. What was chosen stays so while
// the player looks for a name.
class FriendScrollviewController : public engine::Component, public engine::ListSource {
    COMPONENT(FriendScrollviewController, engine::Component)
public:
    using Friend = FriendManager::List::value_type;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void UpdateItemToggle(bool on, const Friend& data);
    void ClickItemButton(const Friend& data) { Handle({data}); }

private:
    int CellCount() override { return static_cast<int>(_dataList.size()); }
    float CellSize(int /*index*/) override { return _rowHeight; }
    engine::Node* ShowCell(engine::ListView& list, int index) override;

    void Find(); // shows those who have it in their name what the player looks for, from the top
    void Refresh();
    void UpdateControls();
    void OnSelectAll();
    void OnHandle() { Handle(_selectDataList); }
    void Handle(const FriendManager::List& friends);

    const FriendManager::List& Friends() const;
    int Left() const;
    bool IsDone(const FriendData& data) const;

    FriendToggleType _toggleType = FriendToggleType::Send; // or Collect
    engine::Ref<engine::ListView> _list;
    std::string _rowTemplate, _actionName;
    float _rowHeight = 100;
    engine::Ref<engine::TextInput> _findName;
    engine::Ref<engine::Button> _clearFindName;
    engine::Ref<engine::Toggle> _selectAllToggle;
    engine::Ref<engine::Button> _button; // for all that are chosen
    engine::Ref<engine::Text> _countLeftText;
    engine::Ref<engine::Node> _controls; // all these
    engine::Ref<engine::Node> _noFriendHint, _notFoundHint, _loading;
    engine::Ref<CoinCollectController> _coinEffect; // only where gifts are collected

    FriendManager::List _dataList, _selectDataList; // shown; chosen, in that order
    int _newRows = 0;                               // since pictures were last dropped from memory
    int _shownLeft = 0;
};

// A friend in it. The row shows another one when the list has moved.
class FriendItem : public engine::Component {
    COMPONENT(FriendItem, engine::Component)
public:
    void Show(
        const FriendScrollviewController::Friend& data,
        bool isUsable,
        bool isChosen,
        const std::string& actionName,
        FriendScrollviewController& list);

private:
    void ShowIcon();
    void DownloadIcon();
    void OnToggleClick();
    void OnButtonClick();

    FriendScrollviewController::Friend _data;
    engine::Ref<FriendScrollviewController> _list;
    engine::Ref<engine::Image> _icon;
    engine::SpriteHandle _picture; // stays in memory as long as it shows
    engine::StepHandle _download;  // begins it
    engine::Ref<engine::Text> _nameText, _levelText, _goldText, _actionText;
    engine::Ref<engine::Toggle> _chooseToggle;
    engine::Ref<engine::Node> _actionButton, _sentHint;
};
