#pragma once
#include "engine/core/Object.h"
#include "framework/SimpleSingleton.h"

#include <string>
#include <vector>

class BetTipsBase;
enum class ShowTipsType;
struct SpinEvent;

struct BetTipsBaseMsg {
    std::string TipPath; // a template with a BetTipsBase
    int TipLevel;        // higher ones are asked first
    friend bool operator==(const BetTipsBaseMsg&, const BetTipsBaseMsg&) = default;
};

// Puts the tips about the bet into each machine. Of all that would have something to say at an occasion the
// first one shows, and no other.
class BetTipController : public SimpleSingleton<BetTipController> {
public:
    void Init();
    void RegisteBetTip(const BetTipsBaseMsg& tip); // once, however often; also into the machine that is open

private:
    struct LiveTip {
        int level;
        engine::Ref<BetTipsBase> tip;
    };
    void OnEnterMachineCallback();
    void OnSpinCallback(const SpinEvent& event);
    void CreateTip(const BetTipsBaseMsg& kind);
    void ShowBetTips(ShowTipsType occasion);

    std::vector<BetTipsBaseMsg> _registedTips;
    std::vector<LiveTip> _liveTips; // of this visit, the highest level first
};
