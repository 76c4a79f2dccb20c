/*
 * Touches the buttons of whichever bonus view is active below the machine's view. A call does
 * nothing outside a bonus game or before the last pause is over; otherwise it narrows the view's
 * buttons to those that keep a round's outcome the same and presses one or two of them. The
 * generator has a fixed seed, so equal runs draw equal pauses and picks.
 */
#include "tests/machine/BonusHands.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"

using namespace engine;

void BonusHands::Play(World& world) {
    const MachineController& machine = MachineController::Instance();
    const bool isInGame =
        machine.State == MachineState::SmallGameFront || machine.State == MachineState::SmallGameBehind;
    if (!isInGame || !machine.View() || world.clock.Time() < _next)
        return;
    constexpr double kPauses[] = {0, 0.02, 0.1, 0.4, 1, 3};
    // The pause is drawn before a view is looked for, so a call that finds nothing to touch uses
    // it up too.
    _next = world.clock.Time() + kPauses[_random() % std::size(kPauses)];
    std::vector<BonusView*> views;
    machine.View()->GetNode().GetAllBelow(views);
    const auto view =
        std::ranges::find_if(views, [](const BonusView* shown) { return shown->GetNode().IsActive(); });
    if (view == views.end())
        return;
    std::vector<Button*> buttons;
    (*view)->GetNode().GetAllBelow(buttons);
    // Offers are taken, so that the same round always pays the same.
    std::erase_if(buttons, [](const Button* button) { return button->GetNode().Name() == "TryAgain"; });
    // Wheels are drawn when they are started: from the left, for the same reason.
    const auto wheel = std::ranges::find_if(buttons, [](const Button* button) {
        return button->interactable && button->GetNode().Name() == "Turn";
    });
    // Buttons ahead of the wheel stay, those behind it go. If the first of three wheels is no
    // longer interactable, the second is found and the third can't be touched yet.
    if (wheel != buttons.end())
        buttons.erase(std::next(wheel), buttons.end());
    // Of several series of free spins the longest.
    const auto longest = std::ranges::find_if(buttons, [](const Button* button) {
        const Node& sign = button->GetNode();
        return sign.IsActive() && sign.Parent()->Name() == "Signs" && sign.Name() == "15";
    });
    if (longest != buttons.end())
        buttons = {*longest};
    if (buttons.empty())
        return;
    for (auto touches = 1 + _random() % 2; touches > 0; --touches) {
        const Node& button = buttons[_random() % buttons.size()]->GetNode();
        const Rect area = button.LocalRect();
        const Vec2 spot = button.ToWorld().Apply((area.min + area.max) * 0.5f);
        world.input.Press(spot);
        world.input.Release(spot);
    }
}
