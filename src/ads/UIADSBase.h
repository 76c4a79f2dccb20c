#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Text;
} // namespace engine

enum class AdMoment;
enum class CreditsChangeSource;

// Gives credits for a video. They are paid as soon as it has been watched, so nothing that happens to the
// window can lose them or pay them again; then it shows them.
class UIADSBase : public PopUpWithExitButton {
    COMPONENT(UIADSBase, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override;
    void OnWatchButtonClick();

protected:
    struct Bonus {
        const char* type; // its row in the table AdBonus
        AdMoment moment;
        CreditsChangeSource source;
    };
    virtual Bonus GetBonus() const = 0;
    virtual int GetCreditsBaseOnRate() const; // drawn
    virtual void AddBonus(int credits);
    virtual std::string MachineName() const { return ""; } // for the report

private:
    void OnWatchFinish();

    engine::Ref<engine::Node> WatchRoot, WinRoot;
    std::vector<engine::Ref<engine::Text>> RewardTexts;
    int _reward = 0;
    bool _isPaid = false;
};

// After a great win.
class BigWinAds : public UIADSBase {
    COMPONENT(BigWinAds, UIADSBase)
public:
    static void TryShowBigWinReward();

protected:
    Bonus GetBonus() const override;
};

// For coming by.
class LoginAds : public UIADSBase {
    COMPONENT(LoginAds, UIADSBase)
protected:
    Bonus GetBonus() const override;
};

// For bad luck. Each one pays the next step, and tells it before the video.
class UIADSFailed : public UIADSBase {
    COMPONENT(UIADSFailed, UIADSBase)
public:
    static void TryShow(); // not before some spins

protected:
    Bonus GetBonus() const override;
    int GetCreditsBaseOnRate() const override;
    void AddBonus(int credits) override;
    std::string MachineName() const override;
};
