#include "ui/widgets/UIContent.h"

#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/widgets/GrowingNumber.h"

#include <cstdio>

using namespace engine;

namespace {

std::string Format(const char* format, auto... values) {
    char text[64];
    std::snprintf(text, sizeof text, format, values...);
    return text;
}

} // namespace

void UIUtility::SetText(const Node& node, const std::string& text) {
    if (Text* found = node.GetBelow<Text>())
        found->text = text;
}

void UIUtility::SetText(const Node& node, int num, bool additive) {
    if (!additive)
        SetText(node, std::to_string(num));
    else if (GrowingNumber* number = node.GetBelow<GrowingNumber>())
        number->AddTo(num);
}

void UIUtility::SetTextInChild(const Node& node, const std::string& childName, const std::string& text) {
    const auto child = std::ranges::find(node.Children(), childName, &Node::Name);
    if (child != node.Children().end())
        SetText(**child, text);
}

void UIUtility::SetTextInChild(const Node& node, int childIndex, const std::string& text) {
    if (childIndex >= 0 && childIndex < static_cast<int>(node.Children().size()))
        SetText(*node.Children()[childIndex], text);
}

void UIUtility::SetImage(const Node& node, const std::string& sprite, bool fitSize) {
    Image* image = node.GetBelow<Image>();
    if (!image)
        return;
    image->sprite = sprite;
    if (fitSize)
        image->SetNativeSize();
}

void UIUtility::SetChildrenImage(const Node& node, const std::vector<std::string>& sprites) {
    for (std::size_t i = 0; i < node.Children().size(); ++i) {
        Node& child = *node.Children()[i];
        Image* image = child.Get<Image>();
        if (!image)
            continue;
        child.SetActive(i < sprites.size());
        if (i < sprites.size())
            image->sprite = sprites[i];
    }
}

std::string UIUtility::GetFractionText(int num1, int num2, bool canFirstRed, bool isFirstGreater) {
    const bool isRed = canFirstRed && (isFirstGreater ? num1 > num2 : num1 < num2);
    return Format(isRed ? "<color=#ff0000>%d</color>/%d" : "%d/%d", num1, num2);
}

std::string UIUtility::GetPercentText(float percent) {
    return Format("%.2f%%", percent);
}

std::string UIUtility::GetTimeText(int seconds) {
    return Format("%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void UIUtility::QuickSortHierarchy(
    const Node& parent, const std::function<bool(const Node*, const Node*)>& isBefore) {
    std::vector<Node*> children = parent.Children();
    std::ranges::stable_sort(children, isBefore);
    for (std::size_t i = 0; i < children.size(); ++i)
        children[i]->SetSiblingIndex(static_cast<int>(i));
}
