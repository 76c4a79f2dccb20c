#include "engine/widgets/Layout.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"

namespace engine {

COMPONENT_TYPE(Layout, FIELD(left), FIELD(right), FIELD(top), FIELD(bottom), FIELD(align))
COMPONENT_TYPE(SizeFitter, FIELD(fitsWidth), FIELD(fitsHeight))

namespace {

struct Spans {
    bool x, y;
    explicit Spans(const Node& node) {
        const Node::Place& place = node.GetPlace();
        x = place.anchorMin.x != place.anchorMax.x;
        y = place.anchorMin.y != place.anchorMax.y;
    }
};

void Fit(const Node& node) {
    if (SizeFitter* fitter = node.Get<SizeFitter>(); fitter && fitter->IsEnabled())
        fitter->Update();
}

} // namespace

void LayOut(const Node& node) {
    if (Layout* layout = node.Get<Layout>(); layout && layout->IsEnabled())
        return layout->OnLateFrame();
    Fit(node);
}

void Layout::Update() {
    _placed.clear();
    OnLateFrame();
}

Vec2 Layout::Room() const {
    return GetNode().Size() - Vec2{left + right, top + bottom};
}

Vec2 Layout::Needed() const {
    std::vector<Cell> cells = FindCells();
    return Arrange(cells, Room()) + Vec2{left + right, top + bottom};
}

std::vector<Layout::Cell> Layout::FindCells() const {
    std::vector<Cell> result;
    for (Node* child : GetNode().Children()) {
        const Spans spans(*child);
        if (!child->IsActiveSelf() || (spans.x && spans.y))
            continue;
        Fit(*child);
        const Vec2 size = child->Size();
        result.push_back({child, {spans.x ? 0 : size.x, spans.y ? 0 : size.y}, {}});
    }
    return result;
}

void Layout::OnLateFrame() {
    Fit(GetNode());
    std::vector<Cell> cells = FindCells();
    const Vec2 room = Room();
    const Vec2 spare = room - Arrange(cells, room);
    for (Cell& cell : cells)
        cell.corner = cell.corner + Vec2{left + spare.x * align.x, top + spare.y * (1 - align.y)};

    const Vec2 size = GetNode().Size();
    if (cells == _placed && size == _placedSize)
        return;
    for (const Cell& cell : cells)
        Place(cell);
    _placed = std::move(cells);
    _placedSize = size;
}

void Layout::Place(const Cell& cell) const {
    Node& child = *cell.node;
    const Spans spans(child);
    const Vec2 size = child.GetPlace().size;
    child.SetSize({spans.x ? size.x : cell.size.x, spans.y ? size.y : cell.size.y});

    const Rect outer = GetNode().LocalRect(), rect = child.LocalRect();
    const Vec2 position = child.LocalPosition();
    child.SetLocalPosition(
        {spans.x ? position.x : outer.min.x + cell.corner.x - rect.min.x,
         spans.y ? position.y : outer.max.y - cell.corner.y - rect.max.y});
}

void SizeFitter::Update() {
    Node& node = GetNode();
    Vec2 wanted = node.Size();
    if (const Layout* layout = node.Get<Layout>())
        wanted = layout->Needed();
    else if (const Text* text = node.Get<Text>())
        wanted = text->PreferredSize();
    const Vec2 growth = wanted - node.Size();
    const Vec2 size = node.GetPlace().size;
    node.SetSize({size.x + (fitsWidth ? growth.x : 0), size.y + (fitsHeight ? growth.y : 0)});
}

void SizeFitter::Check(std::vector<std::string>& problems) {
    if (!GetNode().Get<Layout>() && !GetNode().Get<Text>())
        problems.emplace_back("needs a text or a layout beside it");
}

} // namespace engine
