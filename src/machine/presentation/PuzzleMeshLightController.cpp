/*
 * Translates light events into orders for the outline and for the strips between the reels.
 * OnEffectStateChange notes the multiplier and hands the state to SetMeshLightState, which picks
 * the look; super symbols go past it. PuzzleFreeSpinStart sets _isFreeSpin, and until EndFreeSpin
 * clears it, PuzzleFreeSpin is the one state let through. Two timers carry the opening of free
 * spins: one starts its moving lights, the other changes to the lasting colour.
 */
#include "machine/presentation/PuzzleMeshLightController.h"

#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/presentation/MeshLightOutline.h"
#include "machine/presentation/MeshLightVertical.h"

using namespace engine;

COMPONENT_TYPE(PuzzleMeshLightController, FIELD(_meshLightOutline), FIELD(_meshLightVertical))

namespace {

constexpr int kHypeRounds = 20, kHighWinRounds = 100, kFreeSpinStartRounds = 10;
constexpr int kSuperSymbolLamps = 2; // of the three in each row
constexpr double kFreeSpinStartSeconds = 10;

// The first whose multiplier is reached.
constexpr struct {
    float multiplier;
    Color color;
} kMultiplierColors[] = {
    {7, {255, 0, 0}},
    {6, {0, 255, 255}},
    {4, {255, 235, 4}},
    {3, {0, 255, 0}},
    {2, {0, 0, 255}},
    {0, {255, 255, 255}},
};

} // namespace

void PuzzleMeshLightController::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &PuzzleMeshLightController::OnEffectStateChange);
}

void PuzzleMeshLightController::OnStart() {
    _meshLightOutline->GetNode().SetPosition(outlineTransPos);
    _meshLightVertical->GetNode().Parent()->SetPosition(innerTransPos);
    // A state that arrived earlier has already chosen its look, which this would overwrite.
    if (_state == MeshLightState::None)
        ShowRestLook(); // while the machine greets the player
}

void PuzzleMeshLightController::OnEffectStateChange(const MeshLightStateChangeEvent& event) {
    // Super symbols don't pass through SetMeshLightState, so they show during free spins too and
    // leave _state as it was.
    if (event.State == MeshLightState::PuzzleSuperSymbol) {
        const int* reel = std::get_if<int>(&event.Data);
        PuzzleSuperSymbolLightEffect(reel ? *reel : -1);
        return;
    }
    // Noted before the state is filtered: a multiplier that comes with a state ignored during free
    // spins still counts for the next PuzzleFreeSpin.
    if (const float* multiplier = std::get_if<float>(&event.Data))
        _multiplier = *multiplier;
    SetMeshLightState(event.State);
}

void PuzzleMeshLightController::SetMeshLightState(MeshLightState state) {
    if (_isFreeSpin && state != MeshLightState::PuzzleFreeSpin)
        return;
    // Changes even for states that draw nothing, because PuzzleSpin and PuzzleLowWin decide by the
    // state before them.
    const MeshLightState previous = std::exchange(_state, state);
    // Otherwise the delayed start of the moving lights could run over the new look. _toFreeSpin
    // goes on.
    _freeSpinStart.Stop();
    switch (state) {
    case MeshLightState::None:
        _meshLightOutline->OutLineActHideAllLightBehaviour();
        _meshLightVertical->ActHideAllLightBehaviour();
        break;
    case MeshLightState::PuzzleEnter:
    case MeshLightState::PuzzleSuperSymbol: // is no state that lasts
        break;
    case MeshLightState::PuzzleSpin:
        if (previous != MeshLightState::PuzzleIdle)
            ShowRestLook();
        break;
    case MeshLightState::PuzzleLowWin:
        // After PuzzleSpin the lamps are left alone, so what a super symbol lit during the spin
        // stays through a low win. After other states they have to be brought to rest.
        if (previous != MeshLightState::PuzzleSpin)
            ShowRestLook();
        break;
    case MeshLightState::PuzzleIdle:
    case MeshLightState::PuzzleBigWin:
        ShowRestLook();
        break;
    case MeshLightState::PuzzleHype:
        PuzzleHypeLightEffect();
        break;
    case MeshLightState::PuzzleHighWin:
        PuzzleHighWinLightEffect();
        break;
    case MeshLightState::PuzzleFreeSpinStart:
        PuzzleBonusFreeSpinStartLightEffect();
        break;
    case MeshLightState::PuzzleFreeSpin:
        PuzzleBonusFreeSpinLightEffect();
        break;
    }
}

void PuzzleMeshLightController::ShowRestLook() {
    _meshLightOutline->OutLineActSetAllLightSingleColorBehaviour(outlineMeshDefaultColors);
    _meshLightVertical->ActSetAllLightSingleColorBehaviour(innerMeshDefaultColor);
}

void PuzzleMeshLightController::StartOutlineMarquee() {
    _meshLightOutline->OutLineActMarqueeBahaviourByCount(
        horceStartIndex,
        {horceColors1, horceColors2, horceColors3, horceColors4},
        horceTimes,
        horceOtherDefaultColor,
        horceFreshFreq);
}

// The last reel is the one that everybody waits for.
void PuzzleMeshLightController::PuzzleHypeLightEffect() {
    StartOutlineMarquee();
    _meshLightVertical->ActHypeEffect({2}, hypeReelColors, kHypeRounds);
}

void PuzzleMeshLightController::PuzzleHighWinLightEffect() {
    _meshLightVertical->ActHideAllLightBehaviour();
    _meshLightOutline->OutLineActNeonLightsFlickerBehaviour(
        {changeColors1, changeColors2, changeColors3, changeColors4}, changeFreshFreq, kHighWinRounds);
    _meshLightVertical->ActHighWinLightEffect({0, 1, 2}, innerHighWinChangeColors, kHighWinRounds);
}

void PuzzleMeshLightController::PuzzleSuperSymbolLightEffect(int reel) {
    // Only the moving lights are called off; _toFreeSpin still brings the lasting colour at its
    // time.
    _freeSpinStart.Stop();
    _meshLightOutline->OutLineActSetAllLightSingleColorBehaviour(outlineMeshDefaultColors);
    if (reel < 0)
        _meshLightVertical->ActHideAllLightBehaviour();
    else
        _meshLightVertical->ActSuperSymbolEffect({reel}, superSymbolColors, kSuperSymbolLamps);
}

void PuzzleMeshLightController::PuzzleBonusFreeSpinStartLightEffect() {
    // From here on, another PuzzleFreeSpinStart is dropped and can't start the timers afresh.
    _isFreeSpin = true;
    ShowRestLook();
    // With the default delay of 4 seconds the moving lights have 6 until _toFreeSpin fires at 10.
    // With a delay beyond 10 they never start, since that change stops this timer.
    _freeSpinStart = FrameTimer::Start(*this, freeSpinStartDelayTime, [this] {
        _meshLightVertical->ActFreeSpinStartEffect(kFreeSpinStartRounds, innerFreeSpinStartChangeColors);
        StartOutlineMarquee();
    });
    _toFreeSpin = FrameTimer::Start(
        *this, kFreeSpinStartSeconds, [this] { SetMeshLightState(MeshLightState::PuzzleFreeSpin); });
}

void PuzzleMeshLightController::PuzzleBonusFreeSpinLightEffect() {
    // The table has to stay sorted downwards, as the first match wins: 5 passes the rows for 7 and
    // 6 and takes the one for 4. The row for 0 must stay last, because the result is used without
    // asking whether one was found; this relies on multipliers not being negative.
    const auto* row = std::ranges::find_if(
        kMultiplierColors, [this](const auto& entry) { return _multiplier >= entry.multiplier; });
    // The outline isn't touched and keeps what it showed before.
    _meshLightVertical->ActSetAllLightSingleColorBehaviour(row->color);
}

void PuzzleMeshLightController::EndFreeSpin() {
    // Does nothing outside free spins. The flag has to fall before SetMeshLightState is called
    // below, which would drop PuzzleIdle otherwise.
    if (!std::exchange(_isFreeSpin, false))
        return;
    // If free spins end within their first ten seconds, this timer would bring their colour back
    // afterwards.
    _toFreeSpin.Stop();
    _multiplier = 1;
    SetMeshLightState(MeshLightState::PuzzleIdle);
}
