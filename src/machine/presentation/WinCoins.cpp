/*
 * Listens for the win amount and answers a rise with a shower of coins from the node _from to the
 * node to. OnNumberChange picks the number of coins and the delay, Fly launches them one after
 * another without waiting for any to land, and FlyOne carries a single coin across and ends in a
 * bump of the target.
 */
#include "machine/presentation/WinCoins.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleUtility.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(WinCoins, FIELD(_from), FIELD(to))

namespace {

constexpr int kLowCoins = 4, kHighCoins = 12, kSpecialCoins = 30;
constexpr float kPause = 0.03f, kFlight = 0.6f; // seconds
constexpr float kArc = 280; // units that the way is drawn aside, below the amount on a banner

} // namespace

void WinCoins::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &WinCoins::OnNumberChange);
}

void WinCoins::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType != NumberChangeEventType::Type_WinAmount || event.CurValue <= event.PreValue)
        return;
    const MachineController& machine = MachineController::Instance();
    if (PuzzleUtility::IsSpecialWin(machine.GameData().WinType()))
        Start(Fly(kSpecialCoins, machine.PuzzleConfig->GetNumberTickTime()));
    else
        Start(Fly(machine.GameData().NormalWinType() == NormalWinType::High ? kHighCoins : kLowCoins, 0));
}

Step WinCoins::Fly(int count, float delay) {
    co_await Seconds(delay);
    AudioManager::PlaySound(AudioType::ParticleFly);
    for (int i = 0; i < count; ++i) {
        Start(FlyOne());
        // A flight lasts as long as 20 pauses (0.6 / 0.03), so about 20 coins can be in the air at
        // once.
        co_await Seconds(kPause);
    }
}

Step WinCoins::FlyOne() {
    const Ref<Node> coin = Instantiate("Game/Coin.json", &GetNode());
    const Vec2 from = _from->WorldPosition(), end = to->WorldPosition();
    const Path way = Path::Bezier({from, (from + end) * 0.5f + Vec2{-kArc, -kArc}, end});
    co_await MoveAlong(coin, way, kFlight, Ease::InOutSine);
    coin->Destroy();
    // Coins can land faster than the 0.25 seconds that a bump takes, and two bumps at once would
    // both set the scale of the same node.
    _bump.Stop();
    _bump = Start(Bump());
}

Step WinCoins::Bump() {
    co_await ScaleTo(to, {1.25f, 1.25f, 1}, 0.05f);
    co_await ScaleTo(to, {1, 1, 1}, 0.2f, Ease::OutBack);
}
