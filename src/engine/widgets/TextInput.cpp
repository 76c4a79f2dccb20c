/*
 * Edits a UTF-8 string at a caret that is a byte offset, and places the caret by the label's
 * layout. Typing and SetValue go through Insert, which filters and limits; deleting goes through
 * Erase. Both refresh the label before the change is told. The label holds one character for each
 * of the value's, so FindLines can match its layout to bytes, for FindCaret to turn a byte into a
 * place and FindPlace a place into a byte. The caret has to stay between characters.
 */
#include "engine/widgets/TextInput.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Scripts.h"
#include "engine/view/Text.h"

#include <cmath>

namespace engine {

COMPONENT_TYPE(
    TextInput,
    FIELD(interactable),
    FIELD(content),
    FIELD(limit),
    FIELD(multiline),
    FIELD(onChange),
    FIELD(onSubmit),
    FIELD(_label),
    OPTIONAL(_placeholder),
    FIELD(_value))

namespace {

constexpr double kBlinkSeconds = 1; // half of it visible
constexpr float kCaretWidth = 3;

// In UTF-8 each byte of a character after its first has the form 10xxxxxx.
bool IsInsideCharacter(const std::string& text, std::size_t at) {
    return at < text.size() && (text[at] & 0xC0) == 0x80;
}

std::size_t Next(const std::string& text, std::size_t at) {
    do {
        ++at;
    } while (IsInsideCharacter(text, at));
    // From the end of the text this gives the end again, so Delete there finds an empty range and
    // does nothing.
    return std::min(at, text.size());
}

std::size_t Previous(const std::string& text, std::size_t at) {
    // In "aé", three bytes long, it steps from 3 over byte 2, which continues the é, and stops at
    // 1.
    while (at > 0 && IsInsideCharacter(text, --at)) {
    }
    return at;
}

int CountCharacters(const std::string& text, std::size_t begin, std::size_t end) {
    int count = 0;
    for (; begin < end; begin = Next(text, begin))
        ++count;
    return count;
}

} // namespace

// --- the value

void TextInput::SetValue(const std::string& value) {
    // Emptied first, so that the whole limit is free for the new text. The old one is kept because
    // filtering may lead back to it, which is no change to tell.
    const std::string before = std::exchange(_value, "");
    _caret = 0;
    Insert(value);
    if (_value != before)
        Tell();
}

// Only single bytes are ever left out.
bool TextInput::MayType(unsigned char byte) const {
    switch (content) {
    case TextContent::Number:
        return byte >= '0' && byte <= '9';
    case TextContent::Email:
        return byte > ' ' && byte <= '~';
    case TextContent::Any:
    case TextContent::Password:
        // The byte is unsigned, so the first byte of a longer character, 0x80 or more, passes
        // here.
        return byte >= ' ' || (byte == '\n' && multiline);
    }
    return false;
}

void TextInput::Insert(const std::string& text) {
    // Without a limit the number of bytes will do, as there are never more characters than that. A
    // value already over the limit gives a negative room and takes nothing in.
    int room = limit > 0 ? limit - CountCharacters(_value, 0, _value.size()) : static_cast<int>(text.size());
    for (std::size_t at = 0; at < text.size() && room > 0; at = Next(text, at)) {
        // What is refused uses up no room: with a limit of 5, "123" in place and only numbers
        // allowed, "a4b5" still adds both digits.
        if (!MayType(text[at]))
            continue;
        const std::size_t length = Next(text, at) - at;
        _value.insert(_caret, text, at, length);
        _caret += length;
        --room;
    }
    ShowText();
}

void TextInput::Erase(std::size_t begin, std::size_t end) {
    if (begin == end)
        return;
    _value.erase(begin, end - begin);
    _caret = begin;
    ShowText();
    Tell();
}

void TextInput::Tell() {
    const std::string value = _value; // a handler may set another
    Invoke(onChange, {.text = value});
    changed.Raise(value);
}

void TextInput::ShowText() {
    const int count = CountCharacters(_value, 0, _value.size());
    _label->readsTags = false;
    _label->text = _value;
    // One dot a character, not a byte, keeps the label in step with the value for FindLines.
    if (content == TextContent::Password) {
        _label->text.clear();
        for (int i = 0; i < count; ++i)
            _label->text += "•";
    }
    if (_placeholder)
        _placeholder->SetActive(count == 0);
    _lastEdit = World::Current().clock.UnscaledTime();
}

// --- the player

void TextInput::Focus() {
    World::Current().input.SetFocus(this);
    _caret = _value.size();
    _lastEdit = World::Current().clock.UnscaledTime();
}

bool TextInput::HasFocus() const {
    return World::Current().input.Focus() == this;
}

void TextInput::OnClick() {
    if (!interactable)
        return;
    // Focus puts the caret at the end, so the place of the tap has to be set after it.
    Focus();
    _caret = FindPlace(_pressed);
}

void TextInput::OnType(const std::string& text) {
    // Insert only ever adds, so an equal size means an equal text.
    const std::size_t before = _value.size();
    Insert(text);
    if (_value.size() != before)
        Tell();
}

void TextInput::OnKey(EditKey key) {
    _lastEdit = World::Current().clock.UnscaledTime();
    switch (key) {
    case EditKey::Left:
        _caret = Previous(_value, _caret);
        return;
    case EditKey::Right:
        _caret = Next(_value, _caret);
        return;
    case EditKey::Home:
        _caret = 0;
        return;
    case EditKey::End:
        _caret = _value.size();
        return;
    case EditKey::Backspace:
        return Erase(Previous(_value, _caret), _caret);
    case EditKey::Delete:
        return Erase(_caret, Next(_value, _caret));
    case EditKey::Enter:
        return multiline ? OnType("\n") : Submit();
    }
}

void TextInput::Submit() {
    World::Current().input.EndFocus(this); // first, since a handler may set another
    const std::string value = _value;
    Invoke(onSubmit, {.text = value});
    submitted.Raise(value);
}

// --- the caret

std::vector<TextInput::Line> TextInput::FindLines() const {
    // A line break ends a line but belongs to none: "ab\ncd" gives the bytes 0 to 2 and 3 to 5. A
    // wrapped line has no such byte, so the next one begins where it ends.
    std::vector<Line> result;
    std::size_t at = 0;
    for (const TextLine& line : _label->Layout().lines) {
        const std::size_t begin = at;
        for (std::size_t i = 0; i < line.count; ++i)
            at = Next(_value, at);
        result.push_back({begin, at, line.first, line.box});
        if (at < _value.size() && _value[at] == '\n')
            ++at;
    }
    return result;
}

Rect TextInput::FindCaret() const {
    // The layout must have at least one line, even for an empty text, since the search falls back
    // on the first.
    const std::vector<Line> lines = FindLines();
    // The end of a wrapped line is also the beginning of the next, which is where the caret goes.
    const auto line = std::find_if(
        lines.rbegin(), lines.rend() - 1, [&](const Line& line) { return line.begin <= _caret; });
    float x = line->box.min.x;
    if (line->begin < line->end) {
        const auto& characters = _label->Layout().characters;
        const std::size_t count = CountCharacters(_value, line->begin, _caret);
        const bool isBehind = _caret == line->end;
        // The character after the caret, or at the end of the line the one before it. An empty
        // line has neither and keeps the left edge of its box.
        const TextCharacter& neighbour = characters[line->first + count - (isBehind ? 1 : 0)];
        // The caret stands at the right edge behind a character that runs to the right or before
        // one that runs to the left, otherwise at the left edge.
        x = neighbour.cursor.x + (isBehind != RunsToTheLeft(neighbour.code) ? neighbour.advance : 0);
    }
    return {{x, line->box.min.y}, {x + kCaretWidth, line->box.max.y}};
}

std::size_t TextInput::FindPlace(Vec2 point) const {
    const Vec2 local = _label->GetNode().ToWorld().ApplyInverse(point);
    const std::vector<Line> lines = FindLines();
    // The first line whose lower edge is not above the point; a point below them all gets the
    // last.
    const auto line = std::find_if(
        lines.begin(), lines.end() - 1, [&](const Line& line) { return local.y >= line.box.min.y; });
    std::size_t at = line->begin;
    for (std::size_t i = line->first; at < line->end; ++i, at = Next(_value, at)) {
        const TextCharacter& character = _label->Layout().characters[i];
        // The nearer edge wins: with the cursor at 10 and an advance of 8, a tap at 13 lands
        // before the character and one at 15 goes past it.
        if (local.x < character.cursor.x + character.advance / 2)
            break;
    }
    return at;
}

void TextInput::OnLateFrame() {
    if (!HasFocus())
        return;
    if (!interactable)
        return World::Current().input.EndFocus(this);
    Node& label = _label->GetNode();
    if (!_caretPicture) {
        _caretPicture = Node::Create("Caret", &label);
        _caretPicture->Add<Image>()->touchable = false;
    }
    const Rect caret = FindCaret(), rect = label.LocalRect();
    _caretPicture->SetSize(caret.Size());
    _caretPicture->SetLocalPosition((caret.min + caret.max) * 0.5f);
    _caretPicture->Get<Image>()->color = _label->color;
    const double blink = (World::Current().clock.UnscaledTime() - _lastEdit) / kBlinkSeconds;
    // Counted from the last edit, so the caret is visible for the first half second after each
    // key.
    _caretPicture->SetActive(blink - std::floor(blink) < 0.5);

    // How far a span has to move to lie within the outer one, 0 if it does already. A caret from
    // 205 to 208 in a label from 0 to 200 gives -8.
    const auto shift = [](float min, float max, float outerMin, float outerMax) {
        return std::min(std::max(outerMin - min, 0.0f), outerMax - max);
    };
    label.SetNudge(
        {{shift(caret.min.x, caret.max.x, rect.min.x, rect.max.x),
          shift(caret.min.y, caret.max.y, rect.min.y, rect.max.y)}});
}

void TextInput::OnFocusEnd() {
    if (_caretPicture)
        _caretPicture->SetActive(false);
    _label->GetNode().SetNudge({});
}

void TextInput::OnEnable() {
    ShowText();
}

void TextInput::OnDisable() {
    World::Current().input.EndFocus(this);
}

} // namespace engine
