#pragma once
#include "framework/Singleton.h"

#include <map>
#include <string>
#include <vector>

// The view templates of all template singletons. The scene that the game starts with places it and lists
// them. Once filled it outlives that scene; another one, which comes when the game loads anew, does not.
class PopViewManager : public Singleton<PopViewManager> {
    COMPONENT(PopViewManager, Singleton<PopViewManager>)
public:
    void Check(std::vector<std::string>& problems) override;

    void Init();
    // A new view that outlives the scenes; null if no template has this component class.
    engine::Node* LoadTemplate(const std::string& className);

private:
    // Paths of templates. One of the platform takes the place of a common one with the same class.
    std::vector<std::string> TemplateList, IosTemplateList, AndroidTemplateList;
    std::map<std::string, std::string> TemplateByName; // class to path
};
