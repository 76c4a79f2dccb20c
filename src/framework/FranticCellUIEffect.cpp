#include "framework/FranticCellUIEffect.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(FranticCellUIEffect)

void FranticCellUIEffect::OnLateFrame() {
    float turn = 0;
    for (const engine::Node* above = GetNode().Parent(); above; above = above->Parent())
        turn += above->GetPlace().rotation.z;
    GetNode().SetRotation({0, 0, -turn});
}
