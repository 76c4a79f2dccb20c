#include "machine/presentation/FrameLamps.h"

#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/MeshLightBase.h"

using namespace engine;

COMPONENT_TYPE(FrameLamps, FIELD(_haste))

namespace {

constexpr float kDistance = 44; // between lamps, at least

// One lamp in so many is lit, and the light moves on so many times a second.
struct Pattern {
    int distance;
    double pace;
};
constexpr Pattern kIdle{2, 1.5}, kSpin{4, 16}, kHype{3, 30}, kLowWin{2, 6}, kHighWin{3, 14}, kBigWin{3, 20};
constexpr Color kFeast[] = {{255, 225, 90}, {255, 110, 190}, {110, 235, 255}}; // of a big win

bool IsBigWin(const MachineController& machine) {
    return machine.IsPlaying() && PuzzleUtility::IsSpecialWin(machine.GameData().WinType());
}

Pattern GetPattern(const MachineController& machine) {
    if (machine.State == MachineState::Spinning)
        return machine.IsHyping() ? kHype : kSpin;
    if (!machine.IsPlaying() || machine.GameData().WinAmount() == 0)
        return kIdle;
    return IsBigWin(machine)                                        ? kBigWin
        : machine.GameData().NormalWinType() == NormalWinType::High ? kHighWin
                                                                    : kLowWin;
}

} // namespace

void FrameLamps::OnCreate() {
    for (const Vec2 place : MeshLightBase::GetPlacesAlongEdges(GetNode().LocalRect(), kDistance)) {
        Node* lamp = Instantiate("Game/Lamp.json", &GetNode());
        Image* picture = lamp ? lamp->Get<Image>() : nullptr;
        if (!picture)
            return; // a mistake in the template, which the log has named
        lamp->SetPosition({place.x, place.y, 0});
        _lamps.emplace_back(picture);
    }
}

void FrameLamps::OnFrame() {
    const MachineController& machine = MachineController::Instance();
    const Pattern pattern = GetPattern(machine);
    const bool isFeast = machine.State != MachineState::Spinning && IsBigWin(machine);
    _phase += _haste * pattern.pace * World::Current().clock.Delta();
    const auto turn = static_cast<std::size_t>(_phase);
    for (std::size_t i = 0; i < _lamps.size(); ++i) {
        // Against the number of the lamp, so that the light runs clockwise.
        const bool isLit =
            (i + _lamps.size() * pattern.distance - turn % pattern.distance) % pattern.distance == 0;
        _lamps[i]->sprite = isLit || isFeast ? "Images/UI/lamp_on" : "Images/UI/lamp_off";
        _lamps[i]->color = isFeast ? kFeast[(i + turn) % std::size(kFeast)] : Color();
    }
}
