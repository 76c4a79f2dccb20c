/*
 * Plays out a bonus whose result is settled before the window opens. OnStart lists the VIP levels
 * and hands the rotary its cells; OnSpinClick starts Roll, which turns the rotary to the index
 * that HourBonusManager holds, swaps the levels for the result and counts up to the total. Both
 * OnStart and Roll work on the same _wheel, so the index means the same cell to the rotary and to
 * the text.
 */
#include "lobby/bonuses/HourBonusWheel.h"

#include "activities/rules/ActivityManager.h"
#include "config/VIPConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/rules/HourBonusManager.h"
#include "progress/rules/VIPSystem.h"
#include "ui/widgets/PrizeWheel.h"
#include "utility/Decimal.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(HourBonusVipLevel, FIELD(_icon), FIELD(_name), FIELD(_factorText), FIELD(_current))
COMPONENT_TYPE(
    HourBonusWheel,
    FIELD(_rotary),
    FIELD(_spin),
    FIELD(_collect),
    FIELD(VipNode),
    FIELD(PostNode),
    FIELD(WheelCredits),
    FIELD(VipIcon),
    FIELD(VipFactorText),
    FIELD(TotalCredits),
    FIELD(HourBonusActiveTag),
    FIELD(_vipLevelTemplate),
    OPERATION(OnSpinClick))

namespace {

constexpr float kTotalTickInterval = 2; // seconds

std::string Factor(float factor) { // x1.2
    return "x" + Decimal::FromSingle(factor).ToString();
}

std::string IconOf(const VIPData& vip) {
    return VIPConfig::_imageDirPath + vip.VIPLevelName;
}

} // namespace

void HourBonusVipLevel::Show(const VIPData& vip, bool isCurrent) {
    _icon->sprite = IconOf(vip);
    _name->text = vip.VIPLevelName;
    // The addition comes on top of the plain bonus: 0.5 shows as "1.5x", and 0 as "1x".
    _factorText->text = Decimal::FromSingle(vip.HourBonusAddition + 1).ToString() + "x";
    _current->SetActive(isCurrent);
}

void HourBonusWheel::OnStart() {
    ShowVipLevels();
    const float factor = ActivityManager::Instance().GetHourBonusFactor();
    // A factor of exactly 1 means that nothing is multiplied. The parent is switched, not the text
    // alone, so that whatever surrounds the text goes with it.
    HourBonusActiveTag->GetNode().Parent()->SetActive(factor != 1);
    HourBonusActiveTag->text = Factor(factor);
    _wheel = HourBonusManager::Instance().Wheel();
    std::vector<PrizeWheel::Cell> cells;
    for (const MapWheelData& cell : _wheel.MapWhellCells)
        cells.push_back({static_cast<float>(cell.Angle), cell.Reward});
    _rotary->SetCells(cells);
}

void HourBonusWheel::ShowVipLevels() {
    const int current = VIPSystem::Instance().Level();
    const VIPConfig& levels = VIPConfig::Instance();
    const VIPData* shown = nullptr;
    // Two things end the loop: a level without data, or the same record twice running. Were level
    // 9 answered with the record of level 8, the pointers would match and the list would stop at
    // eight entries. Records are compared by address, not by content.
    for (int level = 1; const VIPData* vip = levels.FindVIPDataByLevel(level); ++level) {
        if (vip == std::exchange(shown, vip)) // the highest stands for all above it
            break;
        UIUtility::CreateObj(_vipLevelTemplate, VipNode)
            ->Get<HourBonusVipLevel>()
            ->Show(*vip, level == current);
    }
}

void HourBonusWheel::OnSpinClick() {
    // The flag is set in the same step that tests it and is not reset in this class, so a second
    // click can't start another roll.
    if (!std::exchange(_isRolling, true))
        Start(Roll());
}

Step HourBonusWheel::Roll() {
    const HourBonusManager& bonus = HourBonusManager::Instance();
    const int index = bonus.ResultWheelIndex;
    // Goes before the wait, so the button is out of sight while the wheel turns.
    _spin->SetActive(false);
    co_await _rotary->TurnTo(index);

    VipNode->SetActive(false);
    PostNode->SetActive(true);
    // The reward of the cell alone. The total below is taken from the manager as it is, not worked
    // out from the factors on screen.
    WheelCredits->text = StringUtility::ConvertDigitalULongToString(
        static_cast<std::uint64_t>(_wheel.MapWhellCells[index].Reward));
    // Without VIP data the icon and the factor stay as they were.
    if (const VIPData* vip = VIPSystem::Instance().GetCurrVIPInforData()) {
        VipIcon->sprite = IconOf(*vip);
        VipFactorText->text = Factor(vip->HourBonusAddition + 1);
    }
    co_await Count(
        0, bonus.ResultWheelReward, kTotalTickInterval, [total = TotalCredits](std::uint64_t value) {
            total->text = StringUtility::ConvertDigitalULongToString(value);
        });
    // Comes after the count, so the button appears once the full total stands there.
    _collect->SetActive(true);
}

// The credits count up, however the window closes.
void HourBonusWheel::Hide() {
    Leave(/*isForGood=*/true);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    // Comes last, after Leave and the event, and only if a callback has been set.
    if (OnCloseEvent)
        OnCloseEvent();
}
