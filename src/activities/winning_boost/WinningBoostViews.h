#pragma once
#include "store/packages/StoreExtraBuff.h"
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class SimpleCountDown;
struct WinningBoostBuff;
struct WinningBoostData;

enum class WinningBoostEntranceState { Hide = -1, MainMap, MachineLock, MachineUnlock };

// The event's icon. It leads to the buff, or tells where there is one.
class WinningBoostEntrance : public engine::Component {
    COMPONENT(WinningBoostEntrance, engine::Component)
public:
    void UpdateView(const WinningBoostBuff& buff, WinningBoostEntranceState state, std::uint64_t end);
    void OnClick();

private:
    std::vector<engine::Ref<engine::Text>> rewardCreditTexts;
    std::vector<engine::Ref<SimpleCountDown>> countDowns;
    std::vector<engine::Ref<engine::Node>> states; // by WinningBoostEntranceState
};

// What the buff has earned, or where there is one: two templates, of which the second has no numbers.
class WinningBoostActivityView : public PopUpWithExitButton {
    COMPONENT(WinningBoostActivityView, PopUpWithExitButton)
public:
    void Hide() override { Leave(/*isForGood=*/true); }
    void Init(std::uint64_t end); // of the buff or the event
    void ShowBuff(const WinningBoostBuff& buff, const WinningBoostData& product);
    void OnGoToClick(); // to the event's machine, or to the last one
    void OnMoreInfoClick();
    void GoToStore();

private:
    engine::Ref<SimpleCountDown> countDown;
    engine::Ref<engine::Image> ratioImg;
    std::vector<std::string> ratioSprites; // of which the product names one
    engine::Ref<engine::Text> currentRewardsText;
    engine::Ref<engine::Text> collectedRewardsText; // not of a match
    engine::Ref<engine::Text> ratioText;            // a share of the wins, or so many bets
};

// The buff is over. What it has earned comes by mail.
class WinningBoostCollectWindow : public PopUpWithExitButton {
    COMPONENT(WinningBoostCollectWindow, PopUpWithExitButton)
public:
    void Hide() override { Leave(/*isForGood=*/true); }
    void TryShow(std::uint64_t credits);
    void OnCollectClick();

private:
    engine::Ref<engine::Text> creditText;
};

class WinningBoostStoreBackground : public engine::Component {
    COMPONENT(WinningBoostStoreBackground, engine::Component)
public:
    void OnInfoButtonClick();

    engine::Ref<SimpleCountDown> coundown;
};

// The table names its picture, that of the buff's window, and the texts.
class WinningBoostStoreBuff : public StoreExtraBuff {
    COMPONENT(WinningBoostStoreBuff, StoreExtraBuff)
public:
    void Init(const std::vector<std::string>& shown) override;
    bool IsOnOffer() const override; // purchases with a discount bring no boost

    float ratio = 0; // of the buff

private:
    engine::Ref<engine::Image> backgroundImg;
    std::vector<std::string> sprites;
    std::vector<engine::Ref<engine::Text>> texts;
};
