/*
 * Declares a window that switches between three pages by CollectViewType, and the parts it is
 * built from: a cell for a group, a view of what the group pays, and a rule view that turns pages
 * of its own. The window keeps the present page, the one before it and the group index, so its
 * click handlers need no arguments. Hide leaves for good, whichever page is showing.
 */
#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <string>

namespace engine {
class Button;
class Image;
class Text;
} // namespace engine

// Declaring the names is enough, since this header uses these types through Ref or by reference. A
// source file that calls into them has to include their own headers.
class CollectCardDetialView;
class CollectCardRevealView;
class CollectCardView;
struct CollectCardGroupData;

// A group on the album's first page.
class ColllectCardGroupCell : public engine::Component {
    COMPONENT(ColllectCardGroupCell, engine::Component)
public:
    void UpdateView(const CollectCardGroupData& group, Callback<> clickAction);
    // Takes no group, so UpdateView has to come first and tell the cell which one it stands for.
    void UpdateGroupProgress();
    void OnGroupClick() { _clickAction(); }

private:
    engine::Ref<engine::Image> icon, progress;
    engine::Ref<engine::Text> progressText;
    engine::Ref<engine::Node> finishEffect, collectedMark;

    int _group = 0;
    Callback<> _clickAction;
};

// What a group pays.
class CollectGroupPrice : public engine::Component {
    COMPONENT(CollectGroupPrice, engine::Component)
public:
    void UpdateView(const CollectCardGroupData& group);

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Text> rewardText;
};

class CollectCardRuleView : public engine::Component {
    COMPONENT(CollectCardRuleView, engine::Component)
public:
    void Show();
    void Hide();
    // Neither click checks the range: on page 0 this one asks for page -1, so the ends are left to
    // TurnTo.
    void OnLeftClick() { TurnTo(_page - 1); }
    void OnRightClick() { TurnTo(_page + 1); }

private:
    void TurnTo(int page);

    std::vector<engine::Ref<engine::Node>> pages;
    engine::Ref<engine::Node> leftButton, rightButton;
    engine::Ref<engine::Node> prices;
    std::string priceTemplate;

    int _page = 0;
};

ENUM(CollectViewType, None = 0, Group = 1, Card = 2, Rule = 3)

// The older album: its groups, the cards of one of them, and the rules. It asks by itself, once, to reveal
// the cards that wait.
class CollectCardPopView : public PopUpWithExitButton {
    COMPONENT(CollectCardPopView, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

    void OnCloseClick(); // back to the page before, or closes the window
    // As with the rules, the neighbour is passed on unchecked; at index 0 ShowGroup receives -1.
    void OnLeftClick() { ShowGroup(_groupIndex - 1); }
    void OnRightClick() { ShowGroup(_groupIndex + 1); }
    void OnInfoClick() { ChangeViewType(CollectViewType::Rule); }
    void OnGroupCollectClick();
    void OnRevealClick();

protected:
    void ManagerClose(const Callback<bool>& end) override;

private:
    void ChangeViewType(CollectViewType type);
    void ShowGroup(int index);
    engine::Step LoadPictures();
    void UpdateView();
    void UpdateCards();
    void OnGotoSpin(); // to the machine that was played last
    void OnGotoBuy();

    engine::Ref<engine::Node> groupPart, cardPart, infoButton;
    engine::Ref<CollectCardRuleView> ruleView;
    engine::Ref<engine::Node> groupCells;
    std::string groupTemplate, cardTemplate;
    engine::Ref<engine::Button> revealButton;
    engine::Ref<engine::Node> revealBadge;
    engine::Ref<engine::Text> revealCount;
    engine::Ref<CollectCardRevealView> revealView;
    engine::Ref<CollectCardDetialView> detialView;

    engine::Ref<engine::Node> cardCells, leftButton, rightButton, collectButton, collectedMark;
    engine::Ref<engine::Image> groupIcon;
    engine::Ref<engine::Text> rewardText;

    // None stands for no page, so both hold it until a first page has been chosen.
    CollectViewType _viewType = CollectViewType::None, _preType = CollectViewType::None;
    int _groupIndex = 0;
    bool _AutoOpenRevel = false;
    std::vector<engine::Ref<ColllectCardGroupCell>> _cardGroupCells;
    std::vector<engine::Ref<CollectCardView>> _collectCardCells;
};
