/*
 * When the win effect of a symbol is enabled, a copy of its reel's butterfly is hung under the
 * machine's effect node, put at the symbol and handed to a step that runs on that node. The step
 * waits for a short random delay, flies to the place that ButterflyHitController gives and
 * destroys the copy.
 */
#include "machine/presentation/ButterflyController.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/ButterflyHitController.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    ButterflyController,
    FIELD(_butterflyUpEffects),
    FIELD(_flyingTime),
    FIELD(_startDelayMin),
    FIELD(_startDelayMax))

namespace {

constexpr float kRise = 1; // seconds; for the rest of its time it flutters where it has come

Step Rise(Ref<Node> butterfly, Vec2 destination, float delay, float flyingTime) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    co_await Seconds(delay);
    butterfly->SetActive(true);
    AudioManager::PlaySound(basic.ButterflyUpAudio);
    const Vec3 start = butterfly->GetPlace().position;
    // Put at its goal for a moment, only to read the goal in the same coordinates as the start.
    // The path begins at the old place again.
    butterfly->SetWorldPosition(destination);
    const Vec3 end = butterfly->GetPlace().position;
    // The middle point has the x of the start and the y of the end, so it leaves vertically and
    // arrives level.
    const Path path = Path::Bezier({{start.x, start.y}, {start.x, end.y}, {end.x, end.y}});
    co_await MoveAlong(butterfly, path, kRise, Ease::InOutSine);
    AudioManager::PlaySound(basic.ButterflyHitAudio);
    // The flying time includes the rise: of 1.5 seconds, 0.5 are left here.
    co_await Seconds(flyingTime - kRise);
    butterfly->Destroy();
}

} // namespace

// Above the reels, which would cut it off, and for as long as it flies: the symbol may stop shining
// meanwhile.
void ButterflyController::OnEnable() {
    const Node* symbol = &GetNode();
    // This node or one above it has to carry a PuzzleSymbolBase, for nothing else ends the climb.
    while (!symbol->Get<PuzzleSymbolBase>())
        symbol = symbol->Parent();
    const std::size_t reel = symbol->Get<PuzzleSymbolBase>()->Symbol().ReelIndex();
    PuzzleEffect& effect = MachineController::Instance().View()->Effect();
    const ButterflyHitController* waiting = effect.ButterflyHit();
    if (reel >= _butterflyUpEffects.size() || !waiting)
        return;
    Node* butterfly = _butterflyUpEffects[reel]->Clone(&effect.GetNode());
    butterfly->SetWorldPosition(symbol->WorldPosition());
    const float delay = _startDelayMin + _startDelayMax * RandomUtility::UnseededFloat();
    effect.Start(Rise(butterfly, waiting->StartPosition(), delay, _flyingTime));
}
