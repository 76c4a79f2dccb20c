#include "engine/animation/ClipPlayer.h"

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

using Numbers = std::array<float, 4>;

Vec3 ToVec3(const Numbers& n) {
    return {n[0], n[1], n[2]};
}
std::uint8_t ToByte(float value) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 255.0f)));
}

// Sets a flag for as long as a call lasts, also if a handler throws.
class Flagged {
public:
    explicit Flagged(bool& flag) : _flag(flag), _before(std::exchange(flag, true)) {}
    ~Flagged() { _flag = _before; }
    Flagged(const Flagged&) = delete;
    Flagged& operator=(const Flagged&) = delete;

private:
    bool& _flag;
    bool _before;
};

} // namespace

struct NodeProperty {
    const char* name;
    void (*set)(Node&, const Numbers&);
    Numbers (*get)(const Node&); // null if the value holds between two keys
};

namespace {

Numbers ToNumbers(Vec3 v) {
    return {v.x, v.y, v.z, 0};
}

constexpr NodeProperty kNodeProperties[] = {
    {"position",
     [](Node& node, const Numbers& n) { node.SetPosition(ToVec3(n)); },
     [](const Node& node) { return ToNumbers(node.GetPlace().position); }},
    {"rotation",
     [](Node& node, const Numbers& n) { node.SetRotation(ToVec3(n)); },
     [](const Node& node) { return ToNumbers(node.GetPlace().rotation); }},
    {"scale",
     [](Node& node, const Numbers& n) {
         node.SetScale({n[0], n[1], 1});
     },
     [](const Node& node) { return ToNumbers(node.GetPlace().scale); }},
    {"size",
     [](Node& node, const Numbers& n) {
         node.SetSize({n[0], n[1]});
     },
     [](const Node& node) {
         return Numbers{node.GetPlace().size.x, node.GetPlace().size.y};
     }},
    {"alpha",
     [](Node& node, const Numbers& n) { node.alpha = n[0]; },
     [](const Node& node) { return Numbers{node.alpha}; }},
    {"brightness",
     [](Node& node, const Numbers& n) { node.brightness = n[0]; },
     [](const Node& node) { return Numbers{node.brightness}; }},
    {"active", [](Node& node, const Numbers& n) { node.SetActive(n[0] != 0); }, nullptr},
};

void SetField(void* field, FieldKind kind, const Numbers& n, const std::string& text) {
    switch (kind) {
    case FieldKind::Bool:
        *static_cast<bool*>(field) = n[0] != 0;
        return;
    case FieldKind::Int:
        *static_cast<int*>(field) = static_cast<int>(std::lround(n[0]));
        return;
    case FieldKind::Float:
        *static_cast<float*>(field) = n[0];
        return;
    case FieldKind::Text:
        *static_cast<std::string*>(field) = text;
        return;
    case FieldKind::Vec2:
        *static_cast<Vec2*>(field) = {n[0], n[1]};
        return;
    case FieldKind::Vec3:
        *static_cast<Vec3*>(field) = ToVec3(n);
        return;
    case FieldKind::Color:
        *static_cast<Color*>(field) = {ToByte(n[0]), ToByte(n[1]), ToByte(n[2]), ToByte(n[3])};
        return;
    case FieldKind::Long:
    case FieldKind::Curve:
    case FieldKind::Gradient:
    case FieldKind::Enum:
    case FieldKind::Reference:
    case FieldKind::Call:
        return; // IsAnimated keeps these out
    }
}

bool IsAnimated(const Field& field) {
    switch (field.kind) {
    case FieldKind::Bool:
    case FieldKind::Int:
    case FieldKind::Float:
    case FieldKind::Text:
    case FieldKind::Vec2:
    case FieldKind::Vec3:
    case FieldKind::Color:
        return !field.resize;
    default:
        return false;
    }
}

Numbers Mix(const Numbers& from, const Numbers& to, float share) {
    Numbers result{};
    for (std::size_t i = 0; i < result.size(); ++i)
        result[i] = from[i] + (to[i] - from[i]) * share;
    return result;
}

} // namespace

COMPONENT_TYPE(ClipPlayer, FIELD(_file), FIELD(speed))

void ClipPlayer::Advance(double seconds) {
    if (!IsLive())
        return;
    const std::shared_ptr<const AnimationFile> inUse = _loaded; // a handler may replace it
    Follow();
    if (_isTelling)
        return; // a handler calls; what is due comes in its turn
    const Flagged telling(_isTelling);
    while (_clip && !_ended) {
        const bool isEvent = _nextEvent < _events->size();
        const double due = isEvent ? std::min((*_events)[_nextEvent].time, _clip->length) : _clip->length;
        const double reached = _time + seconds * std::max(speed, 0.0f);
        if (speed <= 0 || reached < due) {
            _time = reached;
            Apply();
            return;
        }
        seconds = std::max(seconds - (due - _time) / speed, 0.0);
        _time = due;
        const ClipEvent event = isEvent ? (*_events)[_nextEvent++] : ClipEvent();
        const int playing = _playCount;
        Apply();
        if (playing != _playCount)
            return;

        if (isEvent) {
            Fire(event);
        } else {
            _ended = !_looping;
            if (_looping) {
                _time = 0;
                _nextEvent = 0;
                _fade = 0;
            }
            onEnd.Raise(std::string(_playing));
            // The next clip has the rest of the frame. One without length ends the frame, or a circle of
            // them would never come to rest.
            if (playing == _playCount && _ended && Follow() && Length() > 0)
                continue;
        }
        if (playing != _playCount)
            return; // what a handler plays goes on in the next frame
    }
}

Pending<bool> ClipPlayer::NextEvent(const std::string& name) {
    Pending<bool> result;
    const bool canCome = HasEvent(name);
    if (!canCome)
        LogWarning(_file, " has no clip with the event ", name, " that a step waits for");
    if (canCome && IsLive())
        _awaited.emplace_back(name, result);
    else
        result.Complete(false);
    return result;
}

double ClipPlayer::Progress() const {
    return Length() > 0 ? _time / Length() : 1;
}

const std::vector<Clip>& ClipPlayer::Clips() {
    static const std::vector<Clip> none;
    return File() ? File()->clips : none;
}

float ClipPlayer::LengthOf(const std::string& name) {
    const Clip* found = File() ? File()->Find(name) : nullptr;
    return found ? found->length : 0;
}

void ClipPlayer::SetFile(const std::string& path) {
    _file = path;
    _loaded = nullptr;
    _ownEvents.clear();
    OnDisable();
    if (IsLive())
        OnEnable();
}

const std::vector<ClipEvent>& ClipPlayer::EventsOf(const std::string& clip) {
    static const std::vector<ClipEvent> none;
    if (const auto own = _ownEvents.find(clip); own != _ownEvents.end())
        return own->second;
    const Clip* found = File() ? File()->Find(clip) : nullptr;
    return found ? found->events : none;
}

void ClipPlayer::SetEvents(const std::string& clip, std::vector<ClipEvent> events) {
    std::ranges::stable_sort(events, {}, &ClipEvent::time);
    if (clip == _playing && (_time > 0 || _nextEvent > 0)) // what the clip has passed stays passed
        _nextEvent = std::ranges::upper_bound(events, _time, {}, &ClipEvent::time) - events.begin();
    std::vector<ClipEvent>& own = _ownEvents[clip];
    own = std::move(events);
    if (clip == _playing)
        _events = &own;
}

void ClipPlayer::OnEnable() {
    if (!_clip)
        Begin();
}

void ClipPlayer::OnFrame() {
    Advance(World::Current().clock.Delta());
}

void ClipPlayer::OnDisable() {
    ++_playCount;
    _clip = nullptr;
    _playing.clear();
    for (auto& [name, pending] : std::exchange(_awaited, {}))
        pending.Complete(false);
}

const AnimationFile* ClipPlayer::File() {
    if (!_loaded && !_file.empty())
        _loaded = World::Current().content.Load<AnimationFile>(_file);
    return _loaded.get();
}

void ClipPlayer::PlayClip(std::string name, bool loop) {
    // A clip that does not exist ends in the next frame, so whoever waits for its end goes on.
    static const Clip missing;
    const bool isChange = _clip;
    _clip = File() ? File()->Find(name) : nullptr;
    if (!_clip) {
        LogWarning(_file, " has no clip ", name);
        _clip = &missing;
    }
    _events = &EventsOf(name);
    const std::string left = std::exchange(_playing, name);
    _looping = loop && _clip->length > 0;
    _time = 0;
    _nextEvent = 0;
    _fade = _clip->fade;
    _ended = false;
    _targets.clear();
    for (const Track& track : _clip->tracks)
        _targets.push_back(Bind(track));
    const int playing = ++_playCount;
    const Flagged telling(_isTelling);
    Apply();

    if (isChange && playing == _playCount)
        onLeave.Raise(left);
    if (playing == _playCount)
        onBegin.Raise(name);
}

void ClipPlayer::Fire(const ClipEvent& event) {
    std::erase_if(_awaited, [&](auto& awaited) {
        if (awaited.first != event.name)
            return false;
        awaited.second.Complete(true);
        return true;
    });
    std::vector<Call> calls;
    for (const auto& component : GetNode().Components()) {
        if (const Operation* operation = component->Type().FindOperation(event.name))
            calls.push_back({component.get(), operation, event.argument});
    }
    Invoke(std::move(calls));
    onEvent.Raise(event);
}

bool ClipPlayer::HasEvent(const std::string& name) {
    return std::any_of(Clips().begin(), Clips().end(), [&](const Clip& clip) {
        const std::vector<ClipEvent>& events = EventsOf(clip.name);
        return std::any_of(
            events.begin(), events.end(), [&](const ClipEvent& event) { return event.name == name; });
    });
}

ClipPlayer::Target ClipPlayer::Bind(const Track& track) const {
    Target target{&track, GetNode().Find(track.node)};
    if (!target.node)
        return target;
    for (const NodeProperty& property : kNodeProperties) {
        if (property.name != track.property)
            continue;
        target.property = &property;
        if (property.get)
            target.before = property.get(*target.node);
    }
    const std::size_t dot = track.property.find('.');
    for (const auto& component : target.node->Components()) {
        if (component->Type().name != track.property.substr(0, dot))
            continue;
        const Field* field = component->Type().FindField(track.property.substr(dot + 1));
        if (!field || !IsAnimated(*field))
            break;
        target.component = component.get();
        target.field = field;
    }
    return target;
}

void ClipPlayer::Apply() const {
    const float now = static_cast<float>(_time);
    // Showing a node may make its components play another clip here, which replaces the targets.
    const int playing = _playCount;
    for (std::size_t i = 0; i < _targets.size() && playing == _playCount; ++i) {
        const Target& target = _targets[i];
        Node* node = target.node;
        if (!node)
            continue;
        const auto& keys = target.track->keys;
        const auto after =
            std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.time > now; });
        const Key& from = after == keys.begin() ? *after : *(after - 1);
        const Key& to = after == keys.end() ? from : *after;

        Numbers numbers = from.numbers;
        const bool holds =
            target.property ? !target.property->get : target.field && target.field->kind == FieldKind::Bool;
        if (to.time > from.time && !holds)
            numbers = Mix(numbers, to.numbers, At(to.ease, (now - from.time) / (to.time - from.time)));
        if (target.property) {
            if (now < _fade && !holds)
                numbers = Mix(target.before, numbers, now / _fade);
            target.property->set(*node, numbers);
        } else if (Component* component = target.component) {
            SetField(target.field->address(*component), target.field->kind, numbers, from.text);
        }
    }
}

const char* ClipPlayer::FindFault(const Target& target) {
    if (!target.property && !target.field)
        return "nothing to animate at";
    if (target.property && target.track->node.empty() && target.track->property == "active")
        return "an event has to do this, for a hidden node plays no clip:";
    const auto isWrong = [kind = target.field ? target.field->kind : FieldKind::Float](const Key& key) {
        if (kind == FieldKind::Color)
            return !key.IsColor();
        const bool isNumber = key.text.empty(); // or no text at all, which looks like 0
        return kind == FieldKind::Text ? isNumber && key.numbers != Numbers() : !isNumber;
    };
    return std::ranges::any_of(target.track->keys, isWrong) ? "the wrong kind of value for" : nullptr;
}

void ClipPlayer::Check(std::vector<std::string>& problems) {
    if (!File()) {
        problems.push_back("no animation file \"" + _file + "\"");
        return;
    }
    for (const Clip& clip : Clips()) {
        for (const Track& track : clip.tracks) {
            if (const char* fault = FindFault(Bind(track)))
                problems.push_back(
                    _file + ": " + clip.name + ": " + fault + " " + track.node + ":" + track.property);
        }
    }
    for (const auto& component : GetNode().Components()) {
        component->Type().VisitOperations([&](const Operation& operation) {
            const std::string name(operation.name);
            if (operation.isClipEvent && !HasEvent(name))
                problems.push_back(
                    _file + ": no clip has the event " + name + " that " +
                    std::string(component->Type().name) + " waits for");
        });
    }
}

} // namespace engine
