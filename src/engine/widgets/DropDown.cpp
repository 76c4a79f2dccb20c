#include "engine/widgets/DropDown.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"

namespace engine {

COMPONENT_TYPE(
    DropDown,
    FIELD(_options),
    FIELD(_chosen),
    FIELD(_placeholder),
    FIELD(_caption),
    FIELD(_list),
    FIELD(_item),
    FIELD(onChange))

void DropDown::Choose(int index) {
    if (index == _chosen)
        return;
    _chosen = index;
    ShowCaption();
    Invoke(onChange, {.number = static_cast<double>(index), .text = {}});
    changed.Raise(index);
}

void DropDown::SetOptions(std::vector<std::string> options) {
    World::Current().input.EndFocus(this); // an open list shows the old ones
    _options = std::move(options);
    _chosen = -1;
    ShowCaption();
}

void DropDown::ShowCaption() {
    const bool isOption = _chosen >= 0 && _chosen < CellCount();
    _caption->text = isOption ? _options[_chosen] : _placeholder;
}

void DropDown::Click() {
    if (!interactable)
        return;
    if (_list->GetNode().IsActiveSelf())
        World::Current().input.EndFocus(this);
    else
        Open();
    Base::Click();
}

void DropDown::Open() {
    Node& list = _list->GetNode();
    if (_height == 0)
        _height = list.Size().y;
    const float pitch = CellSize(0) + _list->spacing;
    const float needed = static_cast<float>(CellCount()) * pitch - _list->spacing;
    list.SetSize({list.GetPlace().size.x, std::min(needed, _height)});
    list.SetActive(true);
    _list->SetSource(this);
    _list->ShowIndex(std::max(_chosen, 0), 0, 0.5f);
    World::Current().input.SetFocus(this, false);
}

void DropDown::Close() {
    _list->GetNode().SetActive(false);
}

float DropDown::CellSize(int /*index*/) {
    return _item->GetNode().Size().y;
}

Node* DropDown::ShowCell(ListView& list, int index) {
    Node* cell = list.TakeCell(_item->GetNode());
    if (Text* text = cell->GetBelow<Text>())
        text->text = _options[index];
    Button* button = cell->Get<Button>();
    button->clicked.RemoveAll(this);
    button->clicked.Add(this, [this, index] {
        World::Current().input.EndFocus(this);
        Choose(index);
    });
    return cell;
}

void DropDown::OnEnable() {
    Close();
    ShowCaption();
}

void DropDown::OnDisable() {
    Base::OnDisable();
    World::Current().input.EndFocus(this);
}

} // namespace engine
