#pragma once
#include "engine/core/Component.h"
#include "store/piggy_banks/PiggyBankAnim.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

class NumberTickHandler;
struct BuyPiggyBankSuccessEvent;
struct PiggyBankChangeEvent;

// Sells one piggy bank. The player breaks what he has bought, and sees what he has got. Derived classes sell
// other piggy banks than the levelled ones.
class NewPiggyBankPurchaseView : public engine::Component {
    COMPONENT(NewPiggyBankPurchaseView, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

    void Open(int level);
    void BuyButtonOnClick();
    void TapMaskButtonOnClick();

protected:
    virtual std::string GetProductId() const;
    virtual std::uint64_t GetCoins() const;
    virtual bool IsFull() const;

private:
    using DisplayState = PiggyBankAnim::State;
    void UpdateView(DisplayState state);
    void ShowCoins();
    void OnPiggyBankChange(const PiggyBankChangeEvent&) { ShowCoins(); }
    void OnPurchaseSuccess(const BuyPiggyBankSuccessEvent& event);
    void ShowReward();

    engine::Ref<PiggyBankAnim> _pig;
    engine::Ref<engine::Image> _pigImage;
    engine::Ref<engine::Text> _displayCoinsText, _priceText, _titleText;
    std::vector<std::string> _titleTextStrings;    // for a full bank, and for another
    std::vector<engine::Ref<engine::Node>> _offer; // what is for sale
    engine::Ref<engine::Node> _tapMask, _tapToBreakTip, _rewardCoinsFrame;
    engine::Ref<NumberTickHandler> _rewardCoinsTextTick;

    DisplayState _state = DisplayState::Idle;
    int _level = 1;
    std::uint64_t _purchaseRewards = 0;
};
