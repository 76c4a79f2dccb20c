#include "machine/collecting/M40_SliderController.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "machine/collecting/CollectEffectController.h"

using namespace engine;

COMPONENT_TYPE(
    M40_SliderController, FIELD(_slider), FIELD(_cutoffLine), FIELD(_rowParent), FIELD(_collectBottom))

namespace {

constexpr float kSpeed = 0.4f; // of the whole bar, a second

} // namespace

void M40_SliderController::Init(PuzzleMachine& machine) {
    const float height = _slider->GetNode().GetPlace().size.y;
    for (int i = 1; i < CollectNum(); ++i) {
        Node* line = _cutoffLine->Clone(_rowParent);
        const float share = static_cast<float>(i) / static_cast<float>(CollectNum());
        line->SetPosition({0, height * (share - 0.5f), 0});
        line->SetActive(true);
    }
    SliderControllerBase::Init(machine);
    _slider->fill = _value;
}

void M40_SliderController::OnFrame() {
    const auto step = static_cast<float>(World::Current().clock.Delta()) * kSpeed;
    _slider->fill += std::clamp(_value - _slider->fill, -step, step);
    if (!Effects())
        return;
    const Node& bar = _slider->GetNode();
    const float top = bar.GetPlace().size.y * (_slider->fill - 0.5f);
    Effects()->UpdateCollectHintEffect(bar.ToWorld().Apply({0, top}));
}
