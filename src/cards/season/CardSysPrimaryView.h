#pragma once
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class AnimatorBehaviour;
class CardSysWildCardIcon;
class CardsWheelView;
class PageTurnObject;
class SimpleCountDown;

// The season's main view: the book with the wheel of groups, what the player has, how long the season lasts,
// and the ways to all that there is to win.
class CardSysPrimaryView : public CardSysPopWindow {
    COMPONENT(CardSysPrimaryView, CardSysPopWindow)
public:
    void Show() override;
    void Hide() override;

    void OpenClawMachine(); // once a day
    void OpenFranticSpinView() { OpenWindow(CardSysWindowType::FranticSpin); }
    void OpenFrenzyChallengeView() { OpenWindow(CardSysWindowType::FrenzyChallengeView); }
    void OpenChooseWildCardView() { OpenWindow(CardSysWindowType::WildCardSelect); }
    void OpenTestConsole() { OpenWindow(CardSysWindowType::TestConsle); }
    void OnInfoButtonClick();

    // For its clips.
    void RollWheelToFirst();
    void HideMachines(); // once it covers the lobby
    void OnOpenEnd();    // the book introduces itself once in each cycle
    void HideFirstCycle(int key = 0);

private:
    static void OpenWindow(CardSysWindowType type);
    void OnDataChanged();
    void UpdateUserDataDisplays();
    void UpdateSeasonEnd();

    void OnPrimaryCellClick(int groupId);
    engine::Step OpenAlbum(int groupId);
    engine::Step FlyBook();
    void OnBackToPrimaryView();

    engine::Ref<CardsWheelView> _wheelView;
    engine::Ref<CardSysWildCardIcon> _wildIcon;
    engine::Ref<PageTurnObject> _infoGob; // the rules
    engine::Ref<engine::Node> _firstOpenCycleGob;
    engine::Ref<AnimatorBehaviour> _firstOpenAB;
    engine::Ref<engine::Text> _rewardText, _cardProgressTexr, _franticSpinTimesText;
    engine::Ref<engine::Text> _franticChallengeProgressText, _seasonCloseCountDownText;
    engine::Ref<engine::Image> _franticChallengeProgressSlideImg;
    engine::Ref<SimpleCountDown> _clawMahineCountDown, _seasonCloseCountDown;
    engine::Ref<engine::Animator> _bookAnim, _anim;
    engine::Ref<engine::Node> _testButton;    // only testers see it
    float waitSecond = 0, bookWaitSecond = 0; // until the album opens and the book flies
    engine::StepHandle _opening;              // of the album
};
