/*
 * Runs the guide over one entrance as a coroutine that Show starts, so Init has to set _entrance
 * before it opens the window. Guide narrows the spotlight, has the entrance break its lock, waits
 * for that and then connects the touches to the button. Meanwhile OnFrame keeps the spot on the
 * entrance, or closes the window when the controller no longer guides that system. Hide reports
 * the system to the controller.
 */
#include "progress/unlocking/UnLockGuidView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "progress/rules/UnLockSystemController.h"
#include "progress/unlocking/SystemEntranceBase.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(ForceGuideClick)
COMPONENT_TYPE(
    UnLockGuidView, FIELD(Spot), FIELD(Light), FIELD(GuideHand), FIELD(UnlockDescription), FIELD(GuideClick))

namespace {

constexpr float kInitScaleSize = 1000; // across the spotlight at first
constexpr float kTotalScaleTime = 1;   // seconds
constexpr float kDarkTime = 0.3f;      // the share of it in which the lobby goes dark

// Around the spotlight: how far out from its edge, and in which colour.
constexpr struct {
    // Has to grow from row to row, because ShowLight fills the band between each two neighbours. A
    // negative value lies inside the edge: with a radius of 100 the first row is at 86, and
    // nothing is drawn within it.
    float distance;
    Color color;
} kRings[] = {
    {-14, {0xFF, 0xD8, 0x60, 0x00}},
    {0, {0xFF, 0xE8, 0x90, 0xFF}},
    {5, {0xFF, 0xB0, 0x30, 0xFF}},
    {16, {0x50, 0x18, 0x60, 0xD8}},
    {60, {0x08, 0x02, 0x1E, 0xD8}},
    {6000, {0x08, 0x02, 0x1E, 0xD8}}, // beyond any screen
};
// Each corner takes 5 degrees. With five bands of 72 pieces and four points apiece, ShowLight
// builds 1440 points at each call.
constexpr int kCorners = 72;

// The number may reach kCorners: 72 is a full turn and, but for rounding, meets corner 0 again,
// which closes the ring.
Vec2 CornerAt(int number, float radius) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(number) / kCorners;
    return Vec2{std::cos(angle), std::sin(angle)} * radius;
}

} // namespace

void UnLockGuidView::Init(SystemEntranceBase& entrance) {
    _entrance = &entrance;
    UnlockDescription->text = UnLockSystemConfig::Instance().GetData(entrance.System())->UnLockDescription;
    Open();
}

void UnLockGuidView::Show() {
    PopUpControler::Show();
    if (!_entrance)
        return;
    UnLockSystemController::Instance().OnSystemOpen.Add(this, &UnLockGuidView::OnSystemOpen);
    Start(Guide());
}

void UnLockGuidView::Hide() {
    Leave(/*isForGood=*/true);
    if (_entrance)
        UnLockSystemController::Instance().OnOpenGuideSystem(_entrance->System());
}

void UnLockGuidView::OnSystemOpen(SystemType) {
    if (GetNode().IsActive()) // else that was by hiding
        Close();
}

void UnLockGuidView::OnFrame() {
    if (_entrance && UnLockSystemController::Instance().IsGuiding(_entrance->System()))
        FollowEntrance();
    else if (_entrance)
        Close(); // another player has come, for whom it isn't open
}

Step UnLockGuidView::Guide() {
    const Vec2 size = PlaceOfEntrance().Size();
    // Half the diagonal, so that the circle takes in the corners of the button: one of 300 by 400
    // gives a radius of 250.
    const float radius = std::hypot(size.x, size.y) / 2;
    // The radius shrinks from 500 to that of the entrance over the whole time, while the darkness
    // is complete after 0.3 of it: at a share of 0.15 the alpha is one half.
    co_await Tween(kTotalScaleTime, Ease::Linear, [this, radius](float share) {
        ShowLight(
            std::lerp(kInitScaleSize / 2, radius, At(Ease::InOutSine, share)),
            std::min(share / kDarkTime, 1.0f));
    });
    _entrance->PlayUnlockEffect();
    // PlayUnlockEffect only sets the animation going. The hand and the touches wait until the
    // clip's event has reached the entrance and IsLocked turns false.
    co_await Until([this] { return !_entrance->IsLocked(); });
    GuideHand->SetActive(true);
    GuideClick->target = _entrance->GetClickButton().Get();
}

Rect UnLockGuidView::PlaceOfEntrance() const {
    const Node& button = _entrance->GetClickButton()->GetNode();
    return button.ToWorld().Bounds(button.LocalRect());
}

void UnLockGuidView::FollowEntrance() {
    const Rect place = PlaceOfEntrance();
    Spot->SetWorldPosition((place.min + place.max) * 0.5f);
    GuideClick->GetNode().SetSize(place.Size());
}

void UnLockGuidView::ShowLight(float radius, float alpha) {
    // The alpha has to lie between 0 and 1 to fit the byte, which the cap in Guide sees to; 0.5
    // gives 128.
    Light->color.a = static_cast<std::uint8_t>(std::lround(255 * alpha));
    Light->points.clear();
    Light->colors.clear();
    for (std::size_t ring = 1; ring < std::size(kRings); ++ring) {
        const auto &inner = kRings[ring - 1], &outer = kRings[ring];
        for (int corner = 0; corner < kCorners; ++corner) {
            // Goes round one piece of the band: inner, outer, outer, inner. Points and colours are
            // added in pairs, so that both lists keep the same length and order.
            for (const auto& [number, edge] :
                 {std::pair(corner, &inner), {corner, &outer}, {corner + 1, &outer}, {corner + 1, &inner}}) {
                Light->points.push_back(CornerAt(number, radius + edge->distance));
                Light->colors.push_back(edge->color);
            }
        }
    }
}
