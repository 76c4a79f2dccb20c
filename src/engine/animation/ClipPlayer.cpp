#include "engine/animation/ClipPlayer.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

using Numbers = std::array<float, 4>;

Vec3 ToVec3(const Numbers& n) {
    return {n[0], n[1], n[2]};
}
std::uint8_t ToByte(float value) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 255.0f)));
}

} // namespace

struct NodeProperty {
    const char* name;
    bool holds; // its value does not change between two keys
    void (*set)(Node&, const Numbers&);
};

namespace {

constexpr NodeProperty nodeProperties[] = {
    {"position", false, [](Node& node, const Numbers& n) { node.SetPosition(ToVec3(n)); }},
    {"rotation", false, [](Node& node, const Numbers& n) { node.SetRotation(ToVec3(n)); }},
    {"scale",
     false,
     [](Node& node, const Numbers& n) {
         node.SetScale({n[0], n[1], 1});
     }},
    {"size",
     false,
     [](Node& node, const Numbers& n) {
         node.SetSize({n[0], n[1]});
     }},
    {"alpha", false, [](Node& node, const Numbers& n) { node.alpha = n[0]; }},
    {"active", true, [](Node& node, const Numbers& n) { node.SetActive(n[0] != 0); }},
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
    case FieldKind::Enum:
    case FieldKind::Reference:
    case FieldKind::Call:
        return;
    }
}

bool IsAnimated(FieldKind kind) {
    return kind != FieldKind::Long && kind != FieldKind::Enum && kind != FieldKind::Reference &&
           kind != FieldKind::Call;
}

} // namespace

COMPONENT_TYPE(ClipPlayer, FIELD(_file), FIELD(speed))

const AnimationFile* ClipPlayer::File() {
    if (!_loaded && !_file.empty())
        _loaded = World::Current().content.Load<AnimationFile>(_file);
    return _loaded.get();
}

void ClipPlayer::PlayClip(const std::string& name, bool loop) {
    // A clip that does not exist ends in the next frame, so whoever waits for its end goes on.
    static const Clip missing;
    _clip = File() ? File()->Find(name) : nullptr;
    if (!_clip)
        _clip = &missing;
    _looping = loop && _clip->length > 0;
    _time = 0;
    _nextEvent = 0;
    _ended = false;
    ++_playCount;
    _targets.clear();
    for (const Track& track : _clip->tracks)
        _targets.push_back(Bind(track));
    Apply(0);
}

const std::string& ClipPlayer::Playing() const {
    static const std::string nothing;
    return _clip ? _clip->name : nothing;
}

float ClipPlayer::Length() const {
    return _clip ? _clip->length : 0;
}

float ClipPlayer::LengthOf(const std::string& name) {
    const Clip* found = File() ? File()->Find(name) : nullptr;
    return found ? found->length : 0;
}

double ClipPlayer::Progress() const {
    return Length() > 0 ? std::min(_time / Length(), 1.0) : 1;
}

void ClipPlayer::OnFrame() {
    if (!_clip || _ended)
        return;
    _time += World::Current().clock.Delta() * speed;
    Apply(_looping ? std::fmod(_time, _clip->length) : _time);

    // A handler may play another clip or hide the node; what is left of this clip is then void.
    const int playing = _playCount;
    while (playing == _playCount && IsLive()) {
        if (_nextEvent < _clip->events.size() && _clip->events[_nextEvent].time <= _time) {
            Fire(_clip->events[_nextEvent++]);
        } else if (!_ended && _time >= _clip->length) {
            if (_looping) {
                _time -= _clip->length;
                _nextEvent = 0;
            } else {
                _ended = true;
            }
            onEnd.Raise(_clip->name);
        } else {
            return;
        }
    }
}

void ClipPlayer::OnDisable() {
    _clip = nullptr;
}

void ClipPlayer::Fire(const ClipEvent& event) {
    Call call = GetNode().FindOperation(event.name);
    call.argument = event.argument;
    call.Invoke();
    onEvent.Raise(event);
}

ClipPlayer::Target ClipPlayer::Bind(const Track& track) const {
    Target target{&track, GetNode().Find(track.node)};
    if (!target.node)
        return target;
    for (const NodeProperty& property : nodeProperties) {
        if (property.name == track.property)
            target.property = &property;
    }
    const std::size_t dot = track.property.find('.');
    for (const auto& component : target.node->Components()) {
        if (component->Type().name != track.property.substr(0, dot))
            continue;
        const Field* field = component->Type().FindField(track.property.substr(dot + 1));
        if (!field || field->resize || !IsAnimated(field->kind))
            break;
        target.component = component.get();
        target.field = field;
    }
    return target;
}

void ClipPlayer::Apply(double now) const {
    for (const Target& target : _targets) {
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
            target.property ? target.property->holds : target.field && target.field->kind == FieldKind::Bool;
        if (to.time > from.time && !holds) {
            const float share = static_cast<float>((now - from.time) / (to.time - from.time));
            for (std::size_t i = 0; i < 4; ++i)
                numbers[i] += (to.numbers[i] - from.numbers[i]) * share;
        }
        if (target.property)
            target.property->set(*node, numbers);
        if (Component* component = target.component) {
            SetField(target.field->address(*component), target.field->kind, numbers, from.text);
        }
    }
}

void ClipPlayer::Check(std::vector<std::string>& problems) {
    if (!File()) {
        problems.push_back("no animation file \"" + _file + "\"");
        return;
    }
    for (const Clip& checked : File()->clips) {
        for (const Track& track : checked.tracks) {
            const Target target = Bind(track);
            if (!target.property && !target.field) {
                problems.push_back(
                    _file + ": " + checked.name + ": nothing to animate at " + track.node + ":" +
                    track.property);
            }
        }
    }
}

} // namespace engine
