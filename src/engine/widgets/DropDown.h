#pragma once
#include "engine/view/Button.h"
#include "engine/widgets/ListView.h"

namespace engine {

class Text;

// Shows the chosen one of several options, and after a click all of them, until one is chosen or the player
// touches something else.
class DropDown : public Button, public ListSource {
    COMPONENT(DropDown, Button)
public:
    int Chosen() const { return _chosen; } // -1 while the caption shows the placeholder
    void Choose(int index);
    void SetOptions(std::vector<std::string> options); // none of them is chosen

    Event<int> changed;
    Calls onChange; // operations with the index as their argument

    void Click() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFocusEnd() override { Close(); }

private:
    int CellCount() override { return static_cast<int>(_options.size()); }
    float CellSize(int index) override;
    Node* ShowCell(ListView& list, int index) override;
    void Open();
    void Close();
    void ShowCaption();

    std::vector<std::string> _options;
    int _chosen = -1;
    std::string _placeholder;
    Ref<Text> _caption;
    Ref<ListView> _list; // below this node, and as high as it may become
    Ref<Button> _item;   // the model of an option, with a text in it or below
    float _height = 0;   // of the list in the template
};

} // namespace engine
