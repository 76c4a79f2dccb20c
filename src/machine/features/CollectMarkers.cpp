/*
 * Hangs small pictures on symbols and flies them to a target. GenerateCollectOnSymbols only sets
 * handlers: a symbol's AddHandler makes the marker and its PopHandler destroys it, unless Take has
 * moved it to the effect layer before. Fly then brings the marker to its target and destroys it
 * there. FlyToWin does both for the markers on the pay line and waits for the flights to end.
 */
#include "machine/features/CollectMarkers.h"

#include "core/spin/CoreMachine.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

namespace {

constexpr const char *kMarker = "Collect", *kTrail = "Trail", *kLeadIn = "LeadIn";
constexpr Vec3 kPlace{74, -52, 0}, kTurn{0, 0, -10};
constexpr Vec2 kSize{88, 88};
constexpr float kFlySeconds = 0.6f; // unless the machine says otherwise

PuzzleSymbolBase& GetSymbol(const PuzzleMachine& machine, const CoreCollectData& collect) {
    return machine.ReelList()[collect.ReelIndex]->GetPuzzleSymbol(collect.StopIndex);
}

void GenerateCollect(Node& symbol, const std::string& name) {
    const SymbolData* data = MachineController::Instance().MachineConfig().SymbolConfig.GetSymbolData(name);
    Node* marker = Node::Create(kMarker, &symbol);
    marker->SetPosition(kPlace);
    marker->SetRotation(kTurn);
    marker->SetSize(kSize);
    Image* image = marker->Add<Image>();
    image->sprite = "Images/Symbols/" + data->artAsset;
    image->touchable = false;
    PuzzleEffectConfig::Create(Node::Create(kTrail, marker), "Effect/Prefab/" + data->collectTrailEffect);
    PuzzleEffectConfig::Create(Node::Create(kLeadIn, marker), "Effect/Prefab/" + data->collectAnimator);
}

// Expects a marker made by GenerateCollect, which hangs each effect below a child of this name.
void ShowEffect(Node& marker, const char* name, bool isShown) {
    for (Node* effect : marker.Find(name)->Children())
        effect->SetActive(isShown);
}

} // namespace

void CollectMarkers::GenerateCollectOnSymbols(PuzzleMachine& machine) {
    if (MachineController::Instance().BasicConfig().FixWildType == FixWildType::DeluxeVegas)
        return; // bonus bets are there to be seen
    for (const CoreCollectData& collect : MachineController::Instance().GetCurSpinResult()->CollectDataList) {
        PuzzleSymbolBase& symbol = GetSymbol(machine, collect);
        // The name is copied, so the handler doesn't depend on the result's list. The symbol is
        // captured by reference and has to live as long as its handlers.
        symbol.AddHandler = [&symbol, name = collect.CollectSymbol] {
            GenerateCollect(symbol.GetNode(), name);
            // Set only once there is a marker to remove. It searches by name again when it runs: a
            // marker that has been taken is no longer below the symbol, so it isn't destroyed in
            // flight.
            symbol.PopHandler = [&symbol] {
                if (Node* marker = symbol.GetNode().Find(kMarker))
                    marker->Destroy();
            };
        };
    }
}

Node* CollectMarkers::Take(const PuzzleMachine& machine, const CoreCollectData& collect) {
    Node& symbol = GetSymbol(machine, collect).GetNode();
    if (MachineController::Instance().BasicConfig().FixWildType == FixWildType::DeluxeVegas)
        GenerateCollect(symbol, collect.CollectSymbol); // a copy flies
    Node* marker = symbol.Find(kMarker);
    // With a new parent the marker no longer depends on its symbol, and it starts its flight from
    // where the player saw it.
    if (marker)
        marker->SetParent(&machine.Effect().GetNode(), /*keepWorldPlace=*/true);
    return marker;
}

Step CollectMarkers::Fly(Ref<Node> marker, Vec2 target) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    // Without a duration there is no lead-in, and the flight starts at once.
    if (basic.CollectAnimatorDuration > 0) {
        ShowEffect(*marker, kLeadIn, true);
        co_await Seconds(basic.CollectAnimatorDuration);
        ShowEffect(*marker, kLeadIn, false);
    }
    AudioManager::PlaySound(basic.CollectFlyAudio);
    ShowEffect(*marker, kTrail, true);
    // The target is a place in the world, but the move needs one relative to the parent. So the
    // marker is put on the target, its place is read, and it is put back. There is no wait in
    // between, so the jump isn't seen.
    const Vec3 start = marker->GetPlace().position;
    marker->SetWorldPosition(target);
    const Vec3 end = marker->GetPlace().position;
    marker->SetPosition(start);
    const float seconds = basic.CollectFlyDuration > 0 ? basic.CollectFlyDuration : kFlySeconds;
    co_await MoveTo(marker, end, seconds, Ease::InSine);
    marker->Destroy();
}

Step CollectMarkers::FlyToWin(Ref<PuzzleMachine> machine) {
    const std::shared_ptr<CoreSpinResult> result = MachineController::Instance().GetCurSpinResult();
    if (result->NormalWinType == NormalWinType::None)
        co_return;
    // The flights start together and share the same durations, so waiting for the last one covers
    // them all. If no marker was found, the handle stays empty, and the wait counts on an empty
    // handle not running.
    StepHandle last;
    for (const CoreCollectData* collect : result->GetPayLineCollectList()) {
        if (Node* marker = Take(*machine, *collect))
            last = machine->Start(Fly(marker, machine->MachineBar().GetWinPosition()));
    }
    co_await Until([last] { return !last.IsRunning(); });
}
