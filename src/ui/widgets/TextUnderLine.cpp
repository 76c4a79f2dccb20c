#include "ui/widgets/TextUnderLine.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(TextUnderLine)

void TextUnderLine::OnLateFrame() {
    Text* text = GetNode().Get<Text>();
    if (!text)
        return;
    const TextLayout& layout = text->Layout();
    while (_lines.size() < layout.lines.size()) {
        Node* node = Node::Create("underline" + std::to_string(_lines.size()), &GetNode());
        _lines.emplace_back(node->Add<Image>())->touchable = false;
    }
    const float height = std::max(std::floor(layout.size / 10), 1.0f);
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        Node& node = _lines[i]->GetNode();
        node.SetActive(i < layout.lines.size());
        if (i >= layout.lines.size())
            continue;
        const TextLine& line = layout.lines[i];
        node.SetSize({line.box.Size().x, height});
        node.SetLocalPosition({(line.box.min.x + line.box.max.x) / 2, line.baseline - height * 1.5f});
        _lines[i]->color = text->color;
    }
}
