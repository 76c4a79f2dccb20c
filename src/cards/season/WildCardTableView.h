#pragma once
#include "cards/rules/CardSysConfig.h"
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class Animator;
class Button;
class Image;
class Text;
} // namespace engine

class CardSysCardView;
class SimpleCountDown;

// A card that a wild card can become.
class WildCardTableCellView : public engine::Component {
    COMPONENT(WildCardTableCellView, engine::Component)
public:
    void SetView(const ZvsCardData& card, bool isCollected);
    void OnClick();

private:
    engine::Ref<CardSysCardView> face;
    engine::Ref<engine::Animator> anim;
    int _card = 0; // its id
};

// What shall a wild card become? The cards that its kind allows, a group on each page. The choice stays while
// the player turns pages, but he can confirm it only where he sees it.
class WildCardTableView : public CardSysPopWindow {
    COMPONENT(WildCardTableView, CardSysPopWindow)
public:
    struct Choice { // what it is about
        ZvsCardRarity rarity = ZvsCardRarity::Both;
        int groupId = -1; // of the first page; without one it is the group that was shown last
    };

    void Show() override;
    void Hide() override;
    void PageTurn(int direction); // -1 is back
    void OnCheckMarkClick();      // darkens those that he has already
    void SetQueryDialog(bool show);
    void OnWantItClick();

private:
    void SkipToIndex(int index);
    void UpdateViews(const ZvsCardGroupData& group);
    void RefreshCellViews();
    bool IsSelectingHere() const;

    engine::Ref<engine::Image> _groupIconImg;
    engine::Ref<engine::Text> _groupNameText, _titleText;
    std::vector<std::string> _titleTexts;            // by ZvsCardRarity
    std::vector<engine::Ref<engine::Node>> _tagObjs; // the same
    engine::Ref<engine::Node> _cardsRoot;
    std::vector<engine::Ref<WildCardTableCellView>> _cellViews;
    engine::Ref<engine::Node> _prevBtn, _nextBtn;
    engine::Ref<engine::Node> _checkMark, _queryDialog;
    engine::Ref<CardSysCardView> _queryCard; // that he is asked about
    engine::Ref<engine::Node> _queryOwned;   // tells that he has it already
    engine::Ref<SimpleCountDown> _countDown;
    engine::Ref<engine::Button> _wantItBtn;
    bool _loop = false; // from the last page to the first
    ZvsCardRarity _rarity = ZvsCardRarity::Both;
    CardSysConfig::Cards _cards; // of the page
};
