#pragma once
#include "ads/rules/RewardADSManager.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

class NumberTickHandler;

// Offers a video for credits, wherever that is done, and afterwards shows what it has paid.
class ADSPopWindowView : public PopUpControler {
    COMPONENT(ADSPopWindowView, PopUpControler)
public:
    void Init(std::shared_ptr<ADSControllerBase> adsController, ADSPopWindowType type); // and opens it
    void Open() override; // by itself, as testers do, with the offer of the ad button
    void Show() override;
    void Hide() override;

    void OnClickWatchButton();
    void OnClickCollectButton();
    void OnClickCloseButton();

private:
    void UpdateView();

    engine::Ref<engine::Node> BgCollect, BgWatch;
    engine::Ref<engine::Node> BigWinTop, NormalTop, DoubleTip; // the tip how often a great win is paid again
    engine::Ref<engine::Text> DoubleTipText, DesText, MoreCreditsTip;
    engine::Ref<NumberTickHandler> AmountNumberTick;
    float CreditTextTickTime = 1;         // seconds
    engine::Ref<engine::Node> _autoClose; // in auto spin

    std::shared_ptr<ADSControllerBase> _adsController;
    ADSPopWindowType _windowType = ADSPopWindowType::WatchAd;
};
