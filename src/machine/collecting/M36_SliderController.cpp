#include "machine/collecting/M36_SliderController.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/collecting/CollectEffectController.h"
#include "machine/collecting/CompassSymbol.h"

using namespace engine;

COMPONENT_TYPE(
    M36_SliderController,
    FIELD(_compassItem),
    FIELD(_compassBackgroundRect),
    FIELD(_dir),
    FIELD(_compassOffset))

namespace {

Step Jump(Ref<Node> compass) {
    co_await ScaleTo(compass, {1.5f, 1.5f, 1}, 0.1f);
    co_await ScaleTo(compass, {1, 1, 1}, 0.2f);
}

} // namespace

void M36_SliderController::Init(PuzzleMachine& machine) {
    const bool isVertical = _dir == CompassSliderDir::Vertical;
    const Vec2 size = _compassBackgroundRect->GetPlace().size;
    const float half = (isVertical ? size.y : size.x) / 2 - _compassOffset;
    const float step = 2 * half / static_cast<float>(CollectNum() - 1);
    const std::string effect =
        "Effect/Prefab/" + MachineController::Instance().BasicConfig().CollectSymbolEffect;
    for (int i = 0; i < CollectNum(); ++i) {
        Node* compass =
            i == 0 ? &_compassItem->GetNode() : _compassItem->GetNode().Clone(_compassBackgroundRect);
        const float place = static_cast<float>(i) * step - half;
        compass->SetPosition(isVertical ? Vec3{0, place, 0} : Vec3{place, 0, 0});
        _compassSymbolList.push_back(compass->Get<CompassSymbol>());
    }
    for (CompassSymbol* compass : _compassSymbolList)
        compass->Init(effect);
    SliderControllerBase::Init(machine);
}

void M36_SliderController::SetValue(float value) {
    _currentCollectNum = static_cast<int>(value);
    for (int i = 0; CompassSymbol * compass : _compassSymbolList)
        compass->Show(i++ < _currentCollectNum);
    if (Effects())
        Effects()->UpdateCollectHintEffect(GetLocationObjFromCurrentValue(0).WorldPosition());
}

void M36_SliderController::UpdateSingleValue() {
    Start(Jump(&_compassSymbolList[_currentCollectNum - 1]->GetNode()));
}

Node& M36_SliderController::GetLocationObjFromCurrentValue(int offset) const {
    const int last = static_cast<int>(_compassSymbolList.size()) - 1;
    return _compassSymbolList[std::min(_currentCollectNum + offset, last)]->GetNode();
}
