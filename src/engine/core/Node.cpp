#include "engine/core/Node.h"

#include "engine/core/World.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <numbers>
#include <unordered_map>

namespace engine {
namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

} // namespace

Node* Node::Create(std::string name, Node* parent) {
    Node* node = new Node(std::move(name));
    node->Attach(parent);
    return node;
}

std::unique_ptr<Node> Node::CreateTemplate(std::string name) {
    return std::unique_ptr<Node>(new Node(std::move(name)));
}

Node::~Node() {
    for (Node* child : _children)
        delete child;
}

void Node::Destroy() {
    World::Current()._destroyedNodes.push_back(this);
}

std::string Node::Path() const {
    return _parent ? _parent->Path() + "/" + _name : _name;
}

// --- the tree

std::vector<Node*>& Node::Siblings() const {
    return _parent ? _parent->_children : World::Current()._roots;
}

void Node::Attach(Node* newParent) {
    _parent = newParent;
    _isRoot = !newParent;
    Siblings().push_back(this);
    MarkMoved();
    UpdateActive();
}

void Node::Detach() {
    if (_parent || _isRoot)
        std::erase(Siblings(), this);
    _parent = nullptr;
    _isRoot = false;
}

void Node::SetParent(Node* newParent, bool keepWorldPlace) {
    if (!_parent && !_isRoot)
        return; // a template, or a node that is just being destroyed
    for (const Node* above = newParent; above; above = above->_parent) {
        if (above == this)
            return; // nothing can be inside itself
    }
    const Matrix before = UnnudgedToWorld();
    Detach();
    Attach(newParent);
    if (!keepWorldPlace)
        return;

    SetWorldPosition(before.origin);
    // The turn and scale that lead from the new parent's axes to the old ones of this node.
    const Matrix outer = _parent ? _parent->ToWorld() : Matrix();
    const Vec2 x = outer.ApplyInverse(before.x + outer.origin);
    const Vec2 y = outer.ApplyInverse(before.y + outer.origin);
    const float length = std::hypot(x.x, x.y);
    SetRotation({0, 0, std::atan2(x.y, x.x) / kRadians});
    SetScale({length, length == 0 ? 0 : (x.x * y.y - x.y * y.x) / length, _place.scale.z});
}

int Node::SiblingIndex() const {
    const auto& siblings = Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!_parent && !_isRoot)
        return; // as in SetParent
    auto& siblings = Siblings();
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

void Node::SetSurvivesSceneChange(bool value) {
    assert(_isRoot);
    _survivesSceneChange = value;
}

void Node::SetActive(bool value) {
    _activeSelf = value;
    UpdateActive();
}

void Node::UpdateActive() {
    std::vector<Ref<Component>> changed;
    SpreadActive(changed);
    // All are created before the first is enabled, so that they find each other ready. Any of them may
    // change the tree, hence the weak references.
    for (const auto& component : changed) {
        if (component)
            component->Create();
    }
    for (const auto& component : changed) {
        if (component)
            component->UpdateLive();
    }
}

// Stops where nothing changes: children of a hidden node are not even looked at.
void Node::SpreadActive(std::vector<Ref<Component>>& changed) {
    const bool now =
        _activeSelf && (_parent ? _parent->_activeInTree : _isRoot && !World::Current()._isEnding);
    if (now == _activeInTree)
        return;
    _activeInTree = now;
    for (const auto& component : _components)
        changed.emplace_back(component.get());
    for (Node* child : _children)
        child->SpreadActive(changed);
}

Node* Node::Find(std::string_view path) {
    if (path.empty())
        return this;
    const std::size_t end = path.find('/');
    const std::string_view first = path.substr(0, end);
    const std::string_view rest = end == path.npos ? std::string_view() : path.substr(end + 1);
    for (Node* child : _children) {
        if (child->_name != first)
            continue;
        if (Node* found = child->Find(rest))
            return found;
    }
    return nullptr;
}

Node* Node::FindDeep(std::string_view path) {
    if (Node* found = Find(path))
        return found;
    for (Node* child : _children) {
        if (Node* found = child->FindDeep(path))
            return found;
    }
    return nullptr;
}

// --- components

Component* Node::Append(const TypeInfo& type) {
    Component* component = _components.emplace_back(type.create()).get();
    component->_node = this;
    if (Graphic* drawn = component->AsGraphic())
        _graphic = drawn;
    return component;
}

Component* Node::Add(const TypeInfo& type) {
    Component* component = Append(type);
    component->Create();
    component->UpdateLive();
    return component;
}

Call Node::FindOperation(std::string_view operation) const {
    for (const auto& component : _components) {
        if (const Operation* found = component->Type().FindOperation(operation))
            return {component.get(), found, {}};
    }
    return {};
}

void Node::Remove(Component* component) {
    if (component->AsGraphic() == _graphic)
        _graphic = nullptr;
    std::erase_if(_components, [&](const auto& entry) { return entry.get() == component; });
}

// --- copies

struct CopiedObjects {
    std::unordered_map<const Object*, Object*> copies;
    std::vector<std::pair<Component*, Component*>> components;

    // What was not copied itself is shared by original and copy.
    template <class T>
    T* CopyOf(T* original) const {
        const auto found = copies.find(original);
        return found == copies.end() ? original : static_cast<T*>(found->second);
    }
};

namespace {

void CopyItem(const Field& field, void* to, const void* from, const CopiedObjects& copied) {
    field.copy(to, from);
    if (field.kind == FieldKind::Reference) {
        Handle& handle = *static_cast<Handle*>(to);
        handle = Handle(copied.CopyOf(handle.Target()));
    }
    if (field.kind == FieldKind::Call) {
        Call& call = *static_cast<Call*>(to);
        call.target = copied.CopyOf(call.target.Get());
    }
}

void CopyFields(Component& from, Component& to, const CopiedObjects& copied) {
    from.Type().VisitFields([&](const Field& field) {
        const char* source = static_cast<const char*>(field.address(from));
        char* target = static_cast<char*>(field.address(to));
        std::size_t count = 1;
        if (field.resize) {
            count = field.length(source);
            target = static_cast<char*>(field.resize(target, count));
            source = static_cast<const char*>(field.resize(field.address(from), count));
        }
        for (std::size_t i = 0; i < count; ++i) {
            CopyItem(field, target + i * field.stride, source + i * field.stride, copied);
        }
    });
}

} // namespace

Node* Node::CopyTree(CopiedObjects& copied) const {
    Node* copy = new Node(_name);
    copied.copies[this] = copy;
    copy->_place = _place;
    copy->alpha = alpha;
    copy->brightness = brightness;
    copy->clipsChildren = clipsChildren;
    copy->hasLayer = hasLayer;
    copy->layer = layer;
    copy->layerPlace = layerPlace;
    copy->_activeSelf = _activeSelf;
    for (const auto& component : _components) {
        Component* componentCopy = copy->Append(component->Type());
        componentCopy->_enabled = component->_enabled;
        copied.copies[component.get()] = componentCopy;
        copied.components.emplace_back(component.get(), componentCopy);
    }
    for (const Node* child : _children) {
        Node* childCopy = child->CopyTree(copied);
        childCopy->_parent = copy;
        copy->_children.push_back(childCopy);
    }
    return copy;
}

Node* Node::Clone(Node* newParent) const {
    CopiedObjects copied;
    Node* copy = CopyTree(copied);
    for (const auto& [from, to] : copied.components)
        CopyFields(*from, *to, copied);
    copy->Attach(newParent);
    return copy;
}

// --- place

void Node::SetPlace(const Place& value) {
    _place = value;
    MarkMoved();
}

// Stops at nodes that are stale already, which hidden ones always are: moving a reel full of hidden
// effects touches the visible nodes only.
void Node::MarkMoved() {
    if (_moved)
        return;
    _moved = true;
    for (Node* child : _children)
        child->MarkMoved();
}

Vec2 Node::ParentSize() const {
    return _parent ? _parent->Size() : World::Current().Size();
}

Vec2 Node::Size() const {
    const Vec2 span = _place.anchorMax - _place.anchorMin;
    return span == Vec2() ? _place.size : _place.size + span * ParentSize();
}

Rect Node::LocalRect() const {
    const Vec2 size = Size();
    const Vec2 min = Vec2() - _place.pivot * size;
    return {min, min + size};
}

Vec2 Node::LocalPosition() const {
    const Vec2 anchor = _place.anchorMin + (_place.anchorMax - _place.anchorMin) * _place.pivot;
    const Vec2 parentPivot = _parent ? _parent->_place.pivot : Vec2{0.5f, 0.5f};
    const Vec2 position{_place.position.x, _place.position.y};
    return anchor == parentPivot ? position : position + (anchor - parentPivot) * ParentSize();
}

const Matrix& Node::ToWorld() const {
    if (!_moved)
        return _world;
    _world = UnnudgedToWorld();
    if (_nudge != Nudge()) {
        const Rect rect = LocalRect();
        const Vec2 middle = (rect.min + rect.max) * 0.5f;
        const float scale = _nudge.scale;
        _world = _world * Matrix{{scale, 0}, {0, scale}, middle * (1 - scale) + _nudge.shift};
    }
    _moved = false;
    return _world;
}

Matrix Node::UnnudgedToWorld() const {
    const float width = _place.scale.x * std::cos(_place.rotation.y * kRadians);
    const float height = _place.scale.y * std::cos(_place.rotation.x * kRadians);
    const float sine = std::sin(_place.rotation.z * kRadians);
    const float cosine = std::cos(_place.rotation.z * kRadians);
    const Matrix local{{cosine * width, sine * width}, {-sine * height, cosine * height}, LocalPosition()};
    return _parent ? _parent->ToWorld() * local : local;
}

void Node::SetWorldPosition(Vec2 value) {
    SetLocalPosition(_parent ? _parent->ToWorld().ApplyInverse(value) : value);
}

void Node::SetLocalPosition(Vec2 value) {
    const Vec2 way = value - LocalPosition();
    SetPosition(_place.position + Vec3{way.x, way.y, 0});
}

} // namespace engine
