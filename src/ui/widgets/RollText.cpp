#include "ui/widgets/RollText.h"

#include "engine/animation/Tween.h"
#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(
    RollText,
    FIELD(ScrollTransform),
    FIELD(Content),
    FIELD(StartDelay),
    FIELD(EndDelay),
    FIELD(Speed),
    OPERATION(SetText))

void RollText::SetText(const std::string& value) {
    Content->text = value;
}

void RollText::OnFrame() {
    const float width = Content->PreferredSize().x;
    if (width == _preWidth)
        return;
    _preWidth = width;
    StopSteps();
    Node& line = Content->GetNode();
    line.SetSize({width, line.GetPlace().size.y});
    const float spare = ScrollTransform->Size().x - width;
    const float left = ScrollTransform->LocalRect().min.x - line.LocalRect().min.x;
    line.SetLocalPosition({left + std::max(spare / 2, 0.0f), line.LocalPosition().y});
    if (spare < 0)
        Start(Roll(-spare));
}

Step RollText::Roll(float way) {
    const Ref<Node> line = &Content->GetNode();
    const Vec3 start = line->GetPlace().position, end = start - Vec3{way, 0, 0};
    for (;;) {
        line->SetPosition(start);
        co_await Seconds(StartDelay);
        co_await MoveTo(line, end, way / Speed, Ease::Linear);
        co_await Seconds(EndDelay);
    }
}
