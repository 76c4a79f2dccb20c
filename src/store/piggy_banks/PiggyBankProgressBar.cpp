/*
 * Shows a share of a bank as a stack of up to 40 coins, which are made once and then just switched
 * on or off. Enabling the bar jumps straight to the right count, while a gain starts a step that
 * walks there coin by coin. Both use UpdateCollectPercent, which places everything and keeps the
 * count from which the next walk sets out.
 */
#include "store/piggy_banks/PiggyBankProgressBar.h"

#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/view/Text.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/PiggyBankManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    PiggyBankProgressBar,
    FIELD(_coinParent),
    FIELD(GirdleSlider),
    FIELD(FullEffectObject),
    FIELD(JumpEffectObject),
    FIELD(ProgressAnchorTransform),
    FIELD(CreditsMoreText))

namespace {

constexpr int kTotalCoinCount = 40;
constexpr int kShowCoinJumpEffectCount = 36; // from then on there is no room for it
constexpr float kCoinHeight = 13;            // of which the next coin leaves so much to be seen
constexpr double kCoinChangeInterval = 0.1;  // seconds

} // namespace

void PiggyBankProgressBar::OnCreate() {
    for (int coin = 0; coin < kTotalCoinCount; ++coin) {
        _coins.push_back(Instantiate("Map/PiggyBank/StackCoin.json", _coinParent));
        _coins.back()->SetPosition({0, kCoinHeight * static_cast<float>(coin), 0});
    }
}

void PiggyBankProgressBar::OnStart() {
    TovrelEventManager::instance().AddListener(this, &PiggyBankProgressBar::OnPiggyBankChange);
}

void PiggyBankProgressBar::OnEnable() {
    UpdateCollectPercent(GetCoinCount());
}

void PiggyBankProgressBar::OnPiggyBankChange(const PiggyBankChangeEvent& event) {
    if (event.ChangeValue <= 0)
        return;
    // Two walks at once would both move the count. The new one goes on from _curCoinCount, so the
    // stack doesn't jump.
    StopSteps();
    Start(PlayCoinChangeAnimation());
}

Step PiggyBankProgressBar::PlayCoinChangeAnimation() {
    // The target is read again on each pass, so the walk follows a bank that changes meanwhile.
    // From 10 to 13 coins takes 0.3 seconds.
    while (_curCoinCount != GetCoinCount()) {
        co_await Seconds(kCoinChangeInterval);
        UpdateCollectPercent(_curCoinCount + (_curCoinCount < GetCoinCount() ? 1 : -1));
    }
}

int PiggyBankProgressBar::GetCoinCount() {
    // Rounding up lets even a small content show a coin: 0.01 * 40 = 0.4 becomes 1. The clamp
    // keeps an overfull bank within _coins.
    const float count = std::ceil(PiggyBankManager::Instance().GetCollectPercent() * kTotalCoinCount);
    return std::clamp(static_cast<int>(count), 0, kTotalCoinCount);
}

void PiggyBankProgressBar::UpdateCollectPercent(int count) {
    const PiggyBankManager& bank = PiggyBankManager::Instance();
    constexpr float kHeight = kCoinHeight * kTotalCoinCount;
    _curCoinCount = count;
    const bool jumps = count > 0 && count <= kShowCoinJumpEffectCount;
    // The jumping coin stands in for the top one. At count 10 nine coins lie and the effect sits
    // at 13 * 9 = 117; at 37 all of them lie and it is off.
    const int lying = jumps ? count - 1 : count;
    for (int coin = 0; coin < kTotalCoinCount; ++coin)
        _coins[static_cast<std::size_t>(coin)]->SetActive(coin < lying);
    JumpEffectObject->SetActive(jumps);
    JumpEffectObject->SetPosition({0, kCoinHeight * static_cast<float>(lying), 0});
    GirdleSlider->SetPosition({0, kHeight * bank.GetStandardPercent(), 0});
    FullEffectObject->SetActive(count == kTotalCoinCount);
    // Cut to a whole number, so 0.9 counts as 0 and hides the label.
    const int extra = static_cast<int>(bank.GetExtraPercent());
    ProgressAnchorTransform->SetActive(extra > 0);
    ProgressAnchorTransform->SetPosition({0, kCoinHeight * static_cast<float>(count), 0});
    CreditsMoreText->text = std::to_string(extra) + "%";
}
