#pragma once
#include "cards/season/CardSysPopWindow.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Text;
} // namespace engine

class AnimatorBehaviour;
class CardSysOpenCardCellView;
class NumberTickHandler;
struct AddCardResult;
struct ZvsCardData;

// The cards that have come: it is about a vector of AddCardResult. A single package is opened card by card,
// several are counted on a list.
class CardSysSummaryView : public CardSysPopWindow {
    COMPONENT(CardSysSummaryView, CardSysPopWindow)
public:
    void Show() override;
    void Hide() override;

private:
    using Cards = std::vector<const ZvsCardData*>;
    void OpenSinglePackageView(const AddCardResult& package);
    void OpenSummaryView(const Cards& cards);
    engine::Step ShowCards();
    void PlayTick();

    engine::Ref<engine::Node> _singleObj, _summaryObj;
    // A package, whose animation ends with key 1, and then its cards.
    engine::Ref<engine::Node> _animationObj, _settlementObj;
    engine::Ref<AnimatorBehaviour> _animBehaviour;
    std::vector<engine::Ref<engine::Image>> _pkgImgs;
    std::vector<std::string> _normalPkgSprites, _goldenPkgSprites;
    std::string _cellTemplate;
    engine::Ref<engine::Node> _popCardRoot; // as wide as there is room for cards
    engine::Ref<engine::Text> _addStarText, _addFranticSpinText;
    engine::Ref<NumberTickHandler> _starTick, _frantickTick;
    engine::Ref<engine::Node> _starRoot, _franticSpinRoot; // where stars and turns fly to
    engine::Ref<engine::Button> _collectButton;
    engine::Ref<engine::Node> _autoCollect; // in auto spin, once all cards have been seen
    float _wait = 1; // seconds between the last card and the flights

    std::vector<engine::Ref<engine::Text>> _summaryTexts; // normal cards of level 1 to 5, then golden ones

    bool _valid = false; // there was something to be shown
    bool _ticked = false;
    int _oldStar = 0, _newStar = 0, _oldFrantic = 0, _newFrantic = 0;
    std::vector<engine::Ref<CardSysOpenCardCellView>> _cells;
};
