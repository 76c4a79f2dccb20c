/*
 * Builds the bonus wheel from coloured sectors with a prize on each, then plays a spin towards a
 * result that HourBonusManager already holds. OnStart lists the VIP levels, takes over the wheel
 * and draws its cells. OnSpinClick starts Roll, which turns the wheel, flashes the sector that
 * won, swaps the VIP levels for the sums and counts up the total. Hide raises the credits effect.
 */
#include "lobby/HourBonusWheel.h"

#include "activities/rules/ActivityManager.h"
#include "config/VIPConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/rules/HourBonusManager.h"
#include "lobby/rules/VIPSystem.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/RotaryTableController.h"
#include "utility/Decimal.h"
#include "utility/StringUtility.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(HourBonusVipLevel, FIELD(_icon), FIELD(_name), FIELD(_factorText), FIELD(_current))
COMPONENT_TYPE(
    HourBonusWheel,
    FIELD(_rotary),
    FIELD(_cells),
    FIELD(_shine),
    FIELD(_spin),
    FIELD(_collect),
    FIELD(VipNode),
    FIELD(PostNode),
    FIELD(WheelCredits),
    FIELD(VipIcon),
    FIELD(VipFactorText),
    FIELD(TotalCredits),
    FIELD(HourBonusActiveTag),
    FIELD(_valueTemplate),
    FIELD(_vipLevelTemplate),
    OPERATION(OnSpinClick))

namespace {

constexpr float kHub = 60, kRim = 372, kValues = 268; // distances from the centre

constexpr float ShineTime = 1.6f, TotalTickInterval = 2; // seconds

// Light in the middle, deep at the rim.
constexpr Color kTones[][2] = {
    {{0xFF, 0x9C, 0x8A}, {0xC4, 0x14, 0x3A}},
    {{0xFF, 0xE0, 0x8A}, {0xF0, 0x7A, 0x10}},
    {{0xC4, 0xFF, 0x8A}, {0x14, 0x96, 0x42}},
    {{0xA4, 0xEC, 0xFF}, {0x1A, 0x5C, 0xE0}},
    {{0xF0, 0xB4, 0xFF}, {0x74, 0x24, 0xD8}},
};

// At(268, 0) is (0, 268), straight up, and At(268, 90) is (-268, 0), to the left.
Vec2 At(float distance, float angle) { // degrees from the top, against the clock
    const float radians = (angle + 90) * std::numbers::pi_v<float> / 180;
    return {distance * std::cos(radians), distance * std::sin(radians)};
}

std::string Factor(float factor) { // x1.2
    return "x" + Decimal::FromSingle(factor).ToString();
}

std::string IconOf(const VIPData& vip) {
    return VIPConfig::_imageDirPath + vip.VIPLevelName;
}

// Cuts the sector into quads of at most 6 degrees: 45 degrees give seven full ones and one of 3.
// Colours go with points by position, so both lists must grow in the same order: inner, outer,
// outer, inner. It appends, so that all cells can share one mesh.
void AddSector(Mesh& mesh, float first, float angle, Color inner, Color outer) {
    constexpr float kStep = 6; // degrees that still look round
    for (float done = 0; done < angle; done += kStep) {
        const float from = first + done, to = first + std::min(done + kStep, angle);
        mesh.points.insert(mesh.points.end(), {At(kHub, from), At(kRim, from), At(kRim, to), At(kHub, to)});
        mesh.colors.insert(mesh.colors.end(), {inner, outer, outer, inner});
    }
}

} // namespace

void HourBonusVipLevel::Show(const VIPData& vip, bool isCurrent) {
    _icon->sprite = IconOf(vip);
    _name->text = vip.VIPLevelName;
    // The addition is what comes on top of the plain bonus: 0.5 shows as 1.5x.
    _factorText->text = Decimal::FromSingle(vip.HourBonusAddition + 1).ToString() + "x";
    _current->SetActive(isCurrent);
}

void HourBonusWheel::OnStart() {
    ShowVipLevels();
    const float factor = ActivityManager::Instance().GetHourBonusFactor();
    // A factor of 1 changes nothing, so the tag goes, together with the node around it.
    HourBonusActiveTag->GetNode().Parent()->SetActive(factor != 1);
    HourBonusActiveTag->text = Factor(factor);
    _wheel = HourBonusManager::Instance().Wheel();
    // The middle of cell 0 lies at the top, so drawing starts half a cell earlier: with cells of
    // 45 degrees the first runs from -22.5 to 22.5 and the next begins there. An empty wheel has
    // no cell 0 to measure.
    float angle =
        _wheel.MapWhellCells.empty() ? 0 : -0.5f * static_cast<float>(_wheel.MapWhellCells[0].Angle);
    for (int i = 0; i < std::ssize(_wheel.MapWhellCells); ++i) {
        DrawCell(i, angle);
        angle += static_cast<float>(_wheel.MapWhellCells[i].Angle);
    }
}

void HourBonusWheel::DrawCell(int index, float firstAngle) {
    const MapWheelData& cell = _wheel.MapWhellCells[index];
    const auto angle = static_cast<float>(cell.Angle);
    // The five tones repeat, so cell 5 looks like cell 0.
    const auto& tone = kTones[static_cast<std::size_t>(index) % std::size(kTones)];
    AddSector(*_cells, firstAngle, angle, tone[0], tone[1]);

    Node* value = UIUtility::CreateObj(_valueTemplate, &_rotary->GetNode());
    // The prize sits on the middle line of its cell: a start of -22.5 and a width of 45 put it at
    // 0.
    const Vec2 place = At(kValues, firstAngle + angle / 2);
    value->SetPosition({place.x, place.y, 0});
    value->SetRotation({0, 0, firstAngle + angle / 2 + 90}); // reads towards the rim
    value->GetBelow<Text>()->text = StringUtility::FormatNumberToKMB(static_cast<std::uint64_t>(cell.Reward));
}

void HourBonusWheel::ShowVipLevels() {
    const int current = VIPSystem::Instance().Level();
    const VIPConfig& levels = VIPConfig::Instance();
    const VIPData* shown = nullptr;
    for (int level = 1; const VIPData* vip = levels.FindVIPDataByLevel(level); ++level) {
        // exchange returns the record of the level before. If levels 7 and 8 give the same one, 7
        // is shown and the loop ends at 8; without this test it would go on for as long as the
        // lookup finds something.
        if (vip == std::exchange(shown, vip)) // the highest stands for all above it
            break;
        UIUtility::CreateObj(_vipLevelTemplate, VipNode)
            ->Get<HourBonusVipLevel>()
            ->Show(*vip, level == current);
    }
}

void HourBonusWheel::OnSpinClick() {
    // The flag stays set, so a second click does nothing and a wheel turns once.
    if (!std::exchange(_isRolling, true))
        Start(Roll());
}

Step HourBonusWheel::Roll() {
    const HourBonusManager& bonus = HourBonusManager::Instance();
    const int index = bonus.ResultWheelIndex;
    _spin->SetActive(false);
    AudioManager::PlaySound(AudioType::WheelTick);
    // Each co_await holds back what follows: the flash waits for the wheel to stop, and the sums
    // wait for the flash.
    co_await _rotary->ControllerAnimation(static_cast<float>(_wheel.GetWheelAngleByIndex(index)));
    AudioManager::PlaySound(AudioType::WheelSpin);
    co_await Shine();

    VipNode->SetActive(false);
    PostNode->SetActive(true);
    WheelCredits->text = StringUtility::ConvertDigitalULongToString(
        static_cast<std::uint64_t>(_wheel.MapWhellCells[index].Reward));
    // Without VIP data the icon and factor stay as they are.
    if (const VIPData* vip = VIPSystem::Instance().GetCurrVIPInforData()) {
        VipIcon->sprite = IconOf(*vip);
        VipFactorText->text = Factor(vip->HourBonusAddition + 1);
    }
    co_await Count(
        0, bonus.ResultWheelReward, TotalTickInterval, [total = TotalCredits](std::uint64_t value) {
            total->text = StringUtility::ConvertDigitalULongToString(value);
        });
    // Comes last, so that the button appears only when the total has been counted up.
    _collect->SetActive(true);
}

Step HourBonusWheel::Shine() {
    const int index = HourBonusManager::Instance().ResultWheelIndex;
    const auto target = static_cast<float>(_wheel.GetWheelAngleByIndex(index));
    const auto angle = static_cast<float>(_wheel.MapWhellCells[index].Angle);
    // The target angle is taken as the middle of the cell: 90 with a width of 45 lights 67.5 to
    // 112.5.
    AddSector(*_shine, target - angle / 2, angle, {255, 255, 255}, {255, 255, 255});
    return Tween(ShineTime, Ease::Linear, [shine = _shine](float share) {
        // The cosine runs through three full turns, so the sector flashes three times in 1.6
        // seconds, between alpha 0 and 0.7. It starts and ends at 0 and so leaves nothing lit.
        shine->GetNode().alpha = 0.35f - 0.35f * std::cos(share * 6 * std::numbers::pi_v<float>);
    });
}

// The credits count up, however the window closes.
void HourBonusWheel::Hide() {
    Leave(/*isForGood=*/true);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    // The callback is optional and comes after the credits effect has been raised.
    if (OnCloseEvent)
        OnCloseEvent();
}
