#include "machine/presentation/FrameLamps.h"

#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(FrameLamps)

namespace {

constexpr float kDistance = 44; // between lamps, at least

double GetPace() { // changes a second
    const MachineController& machine = MachineController::Instance();
    const bool isWin = machine.IsPlaying() && machine.GameData().WinAmount() > 0;
    return machine.State == MachineState::Spinning ? 12 : isWin ? 6 : 1.5;
}

} // namespace

void FrameLamps::OnCreate() {
    const Rect area = GetNode().LocalRect();
    const Vec2 corners[] = {area.min, {area.min.x, area.max.y}, area.max, {area.max.x, area.min.y}, area.min};
    for (int side = 0; side < 4; ++side) {
        const Vec2 from = corners[side], way = corners[side + 1] - from;
        // An even number on each side, so that lit and dark ones alternate all the way round.
        const int count = 2 * static_cast<int>(std::hypot(way.x, way.y) / kDistance / 2);
        for (int i = 0; i < count; ++i) {
            Node* lamp = Instantiate("Game/Lamp.json", &GetNode());
            Image* picture = lamp ? lamp->Get<Image>() : nullptr;
            if (!picture)
                return; // a mistake in the template, which the log has named
            const Vec2 place = from + way * ((static_cast<float>(i) + 0.5f) / static_cast<float>(count));
            lamp->SetPosition({place.x, place.y, 0});
            _lamps.emplace_back(picture);
        }
    }
}

void FrameLamps::OnFrame() {
    _phase += GetPace() * World::Current().clock.Delta();
    const auto turn = static_cast<std::size_t>(_phase);
    for (std::size_t i = 0; i < _lamps.size(); ++i)
        _lamps[i]->sprite = (i + turn) % 2 == 0 ? "Images/UI/lamp_on" : "Images/UI/lamp_off";
}
