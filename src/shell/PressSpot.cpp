#include "shell/PressSpot.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "engine/widgets/ScrollView.h"

#include <cstdlib>
#include <stdexcept>

using namespace engine;

namespace {

// In shares of the node; its middle may be covered by something small.
constexpr Vec2 kSpots[] = {
    {0.5f, 0.5f},
    {0.25f, 0.5f},
    {0.75f, 0.5f},
    {0.5f, 0.25f},
    {0.5f, 0.75f},
    {0.1f, 0.1f},
    {0.9f, 0.1f},
    {0.1f, 0.9f},
    {0.9f, 0.9f},
};

// Either where to press, or why it is not possible. Of the reasons the later ones say more.
struct Reach {
    enum Fault { Hidden, Useless, SwitchedOff, OffScreen, Covered, None };
    Fault fault;
    PressSpot spot{};
    const Node* other = nullptr; // the control that takes the press, or what covers it
};

// The names must stand in this order on the way down, with or without others between them.
bool Fits(const Node* node, std::string_view path) {
    for (bool isLast = true; node; node = node->Parent(), isLast = false) {
        const std::size_t slash = path.rfind('/');
        const bool fits = node->Name() == path.substr(slash == path.npos ? 0 : slash + 1);
        if (fits && slash == path.npos)
            return true;
        if (fits)
            path = path.substr(0, slash);
        else if (isLast)
            return false;
    }
    return false;
}

void FindNodes(Node& node, const std::string& path, std::vector<Node*>& result) {
    if (Fits(&node, path))
        result.push_back(&node);
    for (Node* child : node.Children())
        FindNodes(*child, path, result);
}

std::vector<TouchTarget*> TargetsOf(const Node& node, PressKind kind) {
    std::vector<TouchTarget*> result;
    for (const auto& component : node.Components()) {
        TouchTarget* target = dynamic_cast<TouchTarget*>(component.get());
        if (target && target->IsLive() && (kind == PressKind::Drag || !dynamic_cast<ScrollView*>(target)))
            result.push_back(target);
    }
    return result;
}

bool IsInteractable(TouchTarget* target) {
    const Field* field = target->Type().FindField("interactable");
    return !field || *static_cast<const bool*>(field->address(*target));
}

Reach FindReach(Node& node, PressKind kind) {
    if (!node.IsActive())
        return {Reach::Hidden};
    const Node* control = &node;
    while (control && TargetsOf(*control, kind).empty())
        control = control->Parent();
    if (!control)
        return {Reach::Useless};
    if (std::ranges::none_of(TargetsOf(*control, kind), IsInteractable))
        return {Reach::SwitchedOff};

    const World& world = World::Current();
    const Rect rect = node.LocalRect(), screen{world.Size() * -0.5f, world.Size() * 0.5f};
    Reach result{Reach::OffScreen};
    for (const Vec2 share : kSpots) {
        const Vec2 place = rect.min + rect.Size() * share, point = node.ToWorld().Apply(place);
        if (!screen.Contains(point))
            continue;
        if (world.input.TargetAt(point) == control)
            return {Reach::None, {&node, place}, control};
        if (result.fault == Reach::OffScreen)
            result = {Reach::Covered, {}, HitTest(world, point)};
    }
    return result;
}

std::string Describe(const Reach& reach) {
    switch (reach.fault) {
    case Reach::Hidden:
        return "is hidden";
    case Reach::Useless:
        return "has no use for a touch";
    case Reach::SwitchedOff:
        return "is switched off";
    case Reach::OffScreen:
        return "is outside the screen";
    case Reach::Covered:
        return reach.other ? "gets no touch, " + reach.other->Path() + " does" : "gets no touch";
    case Reach::None:
        break;
    }
    return "";
}

} // namespace

PressSpot FindPressSpot(const std::string& name, PressKind kind) {
    std::string path = name;
    std::size_t wanted = 0; // 0: there may be only one
    if (const std::size_t bracket = name.rfind('['); bracket != name.npos && name.ends_with(']')) {
        path = name.substr(0, bracket);
        wanted = std::strtoul(name.c_str() + bracket + 1, nullptr, 10);
    }
    std::vector<Node*> nodes;
    for (Node* root : World::Current().Roots())
        FindNodes(*root, path, nodes);
    if (nodes.empty())
        throw std::runtime_error("there is no " + path);

    std::vector<Reach> reached;
    std::string found;
    Reach closest{Reach::Hidden};
    for (Node* node : nodes) {
        const Reach reach = FindReach(*node, kind);
        if (reach.fault >= closest.fault)
            closest = reach;
        // A button and its label may share a name.
        if (reach.fault != Reach::None || (!reached.empty() && reached.back().other == reach.other))
            continue;
        reached.push_back(reach);
        found += (found.empty() ? "" : ", ") + node->Path();
    }
    if (reached.empty())
        throw std::runtime_error(path + " " + Describe(closest));
    if (wanted == 0 && reached.size() > 1)
        throw std::runtime_error(path + " can be any of " + found);
    if (wanted > reached.size())
        throw std::runtime_error("there are only " + std::to_string(reached.size()) + " of " + path);
    return reached[wanted == 0 ? 0 : wanted - 1].spot;
}
