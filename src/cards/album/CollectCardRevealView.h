#pragma once
#include "cards/rules/CollectCardManager.h"
#include "engine/core/Geometry.h"
#include "framework/Callback.h"
#include "ui/windows/PopUpControler.h"

#include <string>

namespace engine {
class GridLayout;
class Text;
} // namespace engine

class AnimatorBehaviour;
class CollectCardPopCell;

ENUM(RevealViewType, None = 0, OpenCardpackage = 1, Ready = 2, Revealing = 3, Settlement = 4)

// Turns over the cards that wait, ten at a time, and says what those have paid that came again. The album
// asks first; a package opens by itself. It stands above the window that has opened it.
class CollectCardRevealView : public PopUpControler {
    COMPONENT(CollectCardRevealView, PopUpControler)
public:
    void InitInfo(int revealcardCount, Callback<> closeAction); // Ready, for as many cards as wait
    void InitInfo(std::vector<RevealedCard> revealCard);        // OpenCardpackage, of a window of its own

    void Open() override; // for testers: a package with some cards
    void Show() override;
    void Hide() override { Leave(_destroy); }
    void Close() override;

    void OnRevealAllClick();
    void OnSkipClick() { ChangeType(RevealViewType::Settlement); }

    // Where so many cards come to lie: in one row or in two. Of three the last lies in the middle.
    static std::vector<engine::Vec2> GetEndPositions(int count);

private:
    void OpenAbove();
    void OnPackageOpened(int) { ChangeType(RevealViewType::Revealing); }
    void ChangeType(RevealViewType type);
    void ShowReady();
    void ShowSettlement();
    engine::Step Reveal();
    engine::Step ShowBatch(std::vector<engine::Ref<CollectCardPopCell>> cells);

    engine::Ref<engine::Node> background, ready, revealing, settlement;
    engine::Ref<AnimatorBehaviour> package;
    engine::Ref<engine::Text> titleText;
    std::vector<engine::Ref<engine::Node>> backs; // of cards face down
    engine::Ref<engine::Node> moreCards;
    engine::Ref<engine::Node> cards; // in which they are turned over
    engine::Ref<engine::GridLayout> newCards;
    engine::Ref<engine::Node> credits;
    engine::Ref<engine::Text> creditsText;
    std::string cellTemplate, cardTemplate;

    RevealViewType _firstType = RevealViewType::None, _revealType = RevealViewType::None;
    int _revealcardCount = 0;
    std::vector<RevealedCard> _revealCard;
    bool _haveCreditsReward = false, _destroy = false;
    Callback<> _closeAction;
};
