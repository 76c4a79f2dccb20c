#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"

namespace engine {

class Text;

// What may be typed. Passwords are shown as dots.
ENUM(TextContent, Any, Number, Email, Password)

// Text that the player types. A tap gives it the focus; a tap elsewhere, the enter key or the back key takes
// it away. The label holds the text and moves so that the caret stays visible; let its parent clip it.
class TextInput : public TouchTarget {
    COMPONENT(TextInput, TouchTarget)
public:
    bool interactable = true;
    TextContent content = TextContent::Any;
    int limit = 0;          // in characters; 0 is none
    bool multiline = false; // then the enter key begins a line

    const std::string& Value() const { return _value; }
    void SetValue(const std::string& value); // what may not be typed is left out
    void Focus();                            // with the caret at the end

    Event<const std::string&> changed;   // by the player or by code
    Event<const std::string&> submitted; // with the enter key
    Calls onChange, onSubmit;            // operations with the text as their argument

    void OnPress(Vec2 point) override { _pressed = point; }
    void OnClick() override;
    void OnType(const std::string& text) override;
    void OnKey(EditKey key) override;
    void OnFocusEnd() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    struct Line {
        std::size_t begin, end; // bytes of the value
        std::size_t first;      // character of the label
        Rect box;
    };

    bool HasFocus() const;
    bool MayType(unsigned char byte) const;
    void Insert(const std::string& text);
    void Erase(std::size_t begin, std::size_t end);
    void Tell();
    void Submit();
    void ShowText();
    std::vector<Line> FindLines() const;
    Rect FindCaret() const;
    std::size_t FindPlace(Vec2 point) const;

    Ref<Text> _label;
    Ref<Node> _placeholder; // shown while there is no text
    std::string _value;
    std::size_t _caret = 0;  // byte of the value
    Ref<Node> _caretPicture; // below the label
    double _lastEdit = 0;    // the caret does not blink while it moves
    Vec2 _pressed;
};

} // namespace engine
