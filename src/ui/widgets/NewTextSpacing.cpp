/*
 * Writes the set letter spacing into the text of its own node every frame, so a value set
 * elsewhere does not last.
 */
#include "ui/widgets/NewTextSpacing.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(NewTextSpacing, FIELD(_textSpacing))

void NewTextSpacing::OnFrame() {
    if (Text* text = GetNode().Get<Text>())
        text->letterSpacing = _textSpacing;
}

void NewTextSpacing::Check(std::vector<std::string>& problems) {
    if (!GetNode().Get<Text>())
        problems.emplace_back("Missing Text component");
}
