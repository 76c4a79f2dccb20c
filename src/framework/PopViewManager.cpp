#include "framework/PopViewManager.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "framework/LogUtility.h"
#include "framework/TemplateSingleton.h"

using namespace engine;

COMPONENT_TYPE(PopViewManager, FIELD(TemplateList), FIELD(IosTemplateList), FIELD(AndroidTemplateList))

namespace {

// The class that the template at a path is registered by; empty if it has none.
std::string ClassOf(const std::string& path) {
    const auto found = World::Current().content.Load<Template>(path);
    const TemplateComponent* component = found ? found->Root().Get<TemplateComponent>() : nullptr;
    return component ? std::string(component->Type().name) : "";
}

} // namespace

void PopViewManager::Check(std::vector<std::string>& problems) {
    for (const auto* list : {&TemplateList, &IosTemplateList, &AndroidTemplateList}) {
        for (const std::string& path : *list) {
            if (ClassOf(path).empty())
                problems.push_back(path + " has no template singleton at its root");
        }
    }
}

void PopViewManager::Init() {
    GetNode().SetParent(nullptr);
    GetNode().SetSurvivesSceneChange(true);
    for (const auto* list : {&TemplateList, &AndroidTemplateList}) {
        for (const std::string& path : *list)
            TemplateByName[ClassOf(path)] = path;
    }
}

Node* PopViewManager::LoadTemplate(const std::string& className) {
    const auto found = TemplateByName.find(className);
    if (found == TemplateByName.end()) {
        LogUtility::Log("no template is registered for ", className);
        return nullptr;
    }
    Node* view = Instantiate(found->second);
    if (view) {
        view->SetActive(true);
        view->SetSurvivesSceneChange(true);
    }
    return view;
}
