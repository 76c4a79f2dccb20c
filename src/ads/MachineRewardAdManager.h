#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

namespace engine {
class Node;
} // namespace engine

class MachineRewardAdUiController;
enum class SpecialMode;

// In machines, players who have never paid can watch an ad for a special spin: one whose win counts twice, or
// a free one at the highest bet. One offer is up at a time. The next machine goes on with what is left of it.
class MachineRewardAdManager : public SimpleSingleton<MachineRewardAdManager> {
public:
    void Init();

    void ShowPopUp();            // of the offer that is up
    void PlayAd();               // which ends the offer, whatever comes of it
    std::uint64_t Worth() const; // the credits that come with a doubled win, or the bet of a free spin

private:
    void OnEnterMachine();
    void ChooseBonusAd();
    void ShowBonusAdObj(int adTypeId);
    engine::Step TryShowAdButton();
    void OnAdShow();
    void HideAdButton();
    void OnAdClose();
    void GetBonus();
    static engine::Step EnterSpecialMode(SpecialMode mode);
    void ShowEffect();
    void PlayEffect();
    static engine::Step HideEffect(engine::Ref<engine::Node> effect);

    int _curBonusAdTypeId = 0; // the highest that this visit has offered since a video has paid
    bool _isShowingUnfinishedAd = false;
    engine::StepHandle _tryShowAdButton;
    engine::Ref<engine::Node> _adButton, _effect;
    engine::Ref<MachineRewardAdUiController> _popUp;
};
