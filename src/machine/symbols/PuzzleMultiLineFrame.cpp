#include "machine/symbols/PuzzleMultiLineFrame.h"

#include "core/spin/MachineConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"

using namespace engine;

COMPONENT_TYPE(PuzzleMultiLineFrame)

void PuzzleMultiLineFrame::Init(const Node& payLine) {
    const MachineConfig& config = MachineController::Instance().MachineConfig();
    const std::string& numbers = config.BasicConfig.MultiLinePayLineNumber;
    for (int line = 1; line <= config.PaylineConfig()->PaylineCount(); ++line) {
        std::vector<Image*> pointers;
        // If there is no such node, pointers stays empty and the loop below does nothing.
        if (const Node* place = line == 1 ? &payLine : GetNode().FindDeep("Payline" + std::to_string(line)))
            place->GetAllBelow(pointers);
        for (Image* pointer : pointers) {
            pointer->sprite = "Images/Machines/" + config.BasicConfig.PayLine;
            // About half of the full 255.
            pointer->color.a = 128;
        }
        const Node* place = GetNode().Find("PaylineNumber" + std::to_string(line));
        Image* number = place ? place->Get<Image>() : nullptr;
        if (number && !numbers.empty()) {
            number->sprite = "Images/Machines/" + numbers + std::to_string(line);
            number->SetNativeSize();
            number->GetNode().SetActive(true);
        }
    }
}
