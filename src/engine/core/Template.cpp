#include "engine/core/Template.h"

#include "engine/animation/Curve.h"
#include "engine/core/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"

#include <set>

namespace engine {
namespace {

constexpr const char* kStandIn = "(missing)"; // what misspelt slots hold

class Builder {
public:
    Builder(const std::string& file, Content& content) : _file(file), _content(content) {}

    std::unique_ptr<Node> Build(const Json& json) {
        std::unique_ptr<Node> result = Node::CreateTemplate(json.value("name", "Root"));
        _root = result.get();
        ReadNode(json, *_root);
        // Only now do all the nodes exist that slots point at.
        for (const auto& [component, fields] : _pending)
            ReadFields(*component, *fields);
        return result;
    }

    std::vector<Component*> Listed() const {
        std::vector<Component*> result;
        for (const auto& item : _pending)
            result.push_back(item.first);
        return result;
    }

private:
    void Report(const Node& node, const std::string& what, const std::string& problem) {
        _content.Report(_file + ": " + node.Path() + ": " + what + ": " + problem);
    }

    void ReportField(const Component& component, std::string_view field, const std::string& problem) {
        Report(component.GetNode(), std::string(component.Type().name) + "." + std::string(field), problem);
    }

    void ReadNode(const Json& json, Node& node) {
        Node::Place place = node.GetPlace();
        for (const auto& [key, value] : json.items()) {
            try {
                if (key == "position")
                    place.position = ReadVec3(value);
                else if (key == "rotation")
                    place.rotation = value.is_array() ? ReadVec3(value) : Vec3{0, 0, value};
                else if (key == "scale")
                    place.scale = value.is_array() ? ReadVec3(value) : Vec3{value, value, 1};
                else if (key == "size")
                    place.size = ReadVec2(value);
                else if (key == "pivot")
                    place.pivot = ReadVec2(value);
                else if (key == "anchor")
                    place.anchorMin = place.anchorMax = ReadVec2(value);
                else if (key == "anchorMin")
                    place.anchorMin = ReadVec2(value);
                else if (key == "anchorMax")
                    place.anchorMax = ReadVec2(value);
                else if (key == "active")
                    node.SetActive(value);
                else if (key == "alpha")
                    node.alpha = value;
                else if (key == "brightness")
                    node.brightness = value;
                else if (key == "clip")
                    node.clipsChildren = value;
                else if (key == "layer")
                    node.layer = ReadWhole<int>(value), node.hasLayer = true;
                else if (key == "components")
                    ReadComponents(value, node);
                else if (key == "children")
                    ReadChildren(value, node);
                else if (key != "name" && (key != "template" || &node == _root))
                    Report(node, key, "no such property");
            } catch (const std::exception& error) {
                Report(node, key, error.what());
            }
        }
        node.SetPlace(place);
    }

    void ReadChildren(const Json& json, Node& parent) {
        for (const Json& child : json)
            ReadChild(child, parent);
    }

    void ReadChild(const Json& json, Node& parent) {
        const std::string name = json.at("name");
        const bool isCopy = json.contains("template");
        const auto inner = isCopy ? _content.Load<Template>(json["template"]) : nullptr;
        Node* child = inner ? inner->Root().Clone(&parent) : Node::Create(name, &parent);
        if (isCopy && !inner) {
            Report(parent, name, "its template cannot be loaded");
            _hollow.insert(child);
        }
        child->SetName(name);
        ReadNode(json, *child);
    }

    void ReadComponents(const Json& json, Node& node) {
        for (const auto& [name, fields] : json.items()) {
            const TypeInfo* type = TypeInfo::Find(name);
            if (!type || !type->create) {
                Report(node, name, "no such component class");
                continue;
            }
            // A copied template may bring the component along; its fields are then set anew.
            Component* component = FindComponent(node, *type);
            _pending.emplace_back(component ? component : node.Add(*type), &fields);
        }
    }

    void ReadFields(Component& component, const Json& json) {
        bool isFaulty = _hollow.contains(&component.GetNode());
        for (const auto& [name, value] : json.items()) {
            try {
                const Field* field = component.Type().FindField(name);
                if (!field)
                    throw std::runtime_error("no such field");
                ReadField(*field, field->address(component), value);
            } catch (const std::exception& error) {
                ReportField(component, name, error.what());
                isFaulty = true;
            }
        }
        component.Type().VisitFields([&](const Field& field) {
            // A slot may well be empty because of the mistake that has been reported already.
            if ((isFaulty || !field.isOptional) && FillSlot(component, field) && !isFaulty)
                ReportField(component, field.name, "the slot is empty");
        });
    }

    // After a mistake the game goes on, though its code trusts slots to be filled. Tells whether it was
    // empty.
    bool FillSlot(Component& component, const Field& field) {
        if (field.kind != FieldKind::Reference)
            return false;
        void* address = field.address(component);
        const std::size_t length = field.resize ? field.length(address) : 1;
        char* items = static_cast<char*>(field.resize ? field.resize(address, length) : address);
        bool wasEmpty = false;
        for (std::size_t i = 0; i < length; ++i) {
            auto* slot = reinterpret_cast<Handle*>(items + i * field.stride);
            if (slot->Target())
                continue;
            const Node& node = StandIn();
            *slot = field.referenced ? Handle(FindComponent(node, field.referenced())) : Handle(&node);
            wasEmpty = true;
        }
        return wasEmpty;
    }

    // A node with a component of every class, so that whatever code asks of it is there. Its parent keeps it
    // hidden even if code shows it.
    Node& StandIn() {
        if (Node* parent = _root->Find(kStandIn))
            return *parent->Children().front();
        Node* parent = Node::Create(kStandIn, _root);
        parent->SetActive(false);
        Node* node = Node::Create(kStandIn, parent);
        TypeInfo::VisitAll([&](const TypeInfo& type) {
            if (type.create)
                node->Add(type);
        });
        for (const auto& component : node->Components())
            component->Type().VisitFields([&](const Field& field) { FillSlot(*component, field); });
        return *node;
    }

    void ReadField(const Field& field, void* address, const Json& json) {
        if (!field.resize)
            return ReadItem(field, address, json);
        if (!json.is_array())
            throw std::runtime_error("must be a list");
        char* items = static_cast<char*>(field.resize(address, json.size()));
        for (std::size_t i = 0; i < json.size(); ++i)
            ReadItem(field, items + i * field.stride, json[i]);
    }

    void ReadItem(const Field& field, void* to, const Json& json) {
        switch (field.kind) {
        case FieldKind::Bool:
            *static_cast<bool*>(to) = json;
            return;
        case FieldKind::Int:
            *static_cast<int*>(to) = ReadWhole<int>(json);
            return;
        case FieldKind::Long:
            *static_cast<std::int64_t*>(to) = ReadWhole<std::int64_t>(json);
            return;
        case FieldKind::Float:
            *static_cast<float*>(to) = json;
            return;
        case FieldKind::Text:
            *static_cast<std::string*>(to) = json;
            return;
        case FieldKind::Vec2:
            *static_cast<Vec2*>(to) = ReadVec2(json);
            return;
        case FieldKind::Vec3:
            *static_cast<Vec3*>(to) = ReadVec3(json);
            return;
        case FieldKind::Color:
            *static_cast<Color*>(to) = ReadColor(json);
            return;
        case FieldKind::Curve:
            *static_cast<Curve*>(to) = ReadCurve(json);
            return;
        case FieldKind::Gradient:
            *static_cast<Gradient*>(to) = ReadGradient(json);
            return;
        case FieldKind::Enum:
            *static_cast<int*>(to) = ReadEnum(*field.enumNames, json);
            return;
        case FieldKind::Reference:
            *static_cast<Handle*>(to) = ReadSlot(field, json);
            return;
        case FieldKind::Call:
            *static_cast<Call*>(to) = ReadCall(json);
            return;
        }
    }

    // A plain conversion makes another number of a fraction, or of one that is too large.
    template <class Number>
    static Number ReadWhole(const Json& json) {
        const Number value = json;
        if (Json(value) != json)
            throw std::runtime_error(json.dump() + " is no whole number, or too large");
        return value;
    }

    static int ReadEnum(const EnumNames& names, const std::string& name) {
        const std::optional<int> value = names.Find(name);
        if (!value)
            throw std::runtime_error("no such value: " + name);
        return *value;
    }

    Node& FindNode(const std::string& path) {
        Node* node = _root->Find(path);
        if (!node)
            throw std::runtime_error("there is no node \"" + path + "\"");
        return *node;
    }

    static Component* FindComponent(const Node& node, const TypeInfo& type) {
        for (const auto& component : node.Components()) {
            if (component->Type().Is(type))
                return component.get();
        }
        return nullptr;
    }

    Handle ReadSlot(const Field& field, const std::string& path) {
        Node& node = FindNode(path);
        if (!field.referenced)
            return Handle(&node);
        const TypeInfo& type = field.referenced();
        Component* component = FindComponent(node, type);
        if (!component)
            throw std::runtime_error("\"" + path + "\" has no " + std::string(type.name));
        return Handle(component);
    }

    Call ReadCall(const Json& json) {
        const std::string text = json.is_array() ? json.at(0) : json;
        const std::size_t colon = text.find(':');
        const Node& node = FindNode(colon == text.npos ? "" : text.substr(0, colon));
        const std::string name = colon == text.npos ? text : text.substr(colon + 1);

        Call call = node.FindOperation(name);
        if (!call.operation) {
            throw std::runtime_error("no component of \"" + node.Name() + "\" has the operation " + name);
        }
        if (json.is_array() && json.at(1).is_string())
            call.argument.text = json[1];
        else if (json.is_array())
            call.argument.number = json.at(1);
        return call;
    }

    const std::string& _file;
    Content& _content;
    Node* _root = nullptr;
    std::set<const Node*> _hollow; // their template is missing, and with it what fills their slots
    std::vector<std::pair<Component*, const Json*>> _pending;
};

void AddIncludes(const Json& node, std::vector<std::string>& result) {
    const auto children = node.find("children");
    if (children == node.end())
        return;
    for (const Json& child : *children) {
        if (const auto included = child.find("template"); included != child.end() && included->is_string())
            result.push_back(*included);
        AddIncludes(child, result);
    }
}

} // namespace

Template::Template(std::unique_ptr<Node> root, std::vector<Component*> listed)
    : _root(std::move(root)), _listed(std::move(listed)) {}
Template::~Template() = default;

std::shared_ptr<const Template>
Template::Parse(const std::string& path, const std::string& text, Content& content) {
    try {
        const Json json = Json::parse(text);
        Builder builder(path, content);
        std::unique_ptr<Node> root = builder.Build(json);
        return std::make_shared<Template>(std::move(root), builder.Listed());
    } catch (const std::exception& error) {
        content.Report(path + ": " + error.what());
        return nullptr;
    }
}

std::vector<std::string> FindIncludes(const std::string& text) {
    std::vector<std::string> result;
    const Json json = Json::parse(text, nullptr, false); // a faulty file is reported when it is loaded
    if (json.is_object())
        AddIncludes(json, result);
    return result;
}

Node* Instantiate(const std::string& path, Node* parent) {
    const auto loaded = World::Current().content.Load<Template>(path);
    return loaded ? loaded->Root().Clone(parent) : nullptr;
}

std::vector<std::string> CheckTemplates(const std::vector<std::string>& paths) {
    Content& content = World::Current().content;
    for (const std::string& path : paths) {
        const auto loaded = content.Load<Template>(path);
        if (!loaded)
            continue;
        for (Component* component : loaded->Listed()) {
            std::vector<std::string> problems;
            component->Check(problems);
            for (const std::string& problem : problems) {
                content.Report(
                    path + ": " + component->GetNode().Path() + ": " + std::string(component->Type().name) +
                    ": " + problem);
            }
        }
    }
    return content.Problems();
}

} // namespace engine
