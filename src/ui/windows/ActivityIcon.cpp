/*
 * Makes an icon from a template and has PopWindowManager keep it until Remove takes it out of
 * there and then destroys its node.
 */
#include "ui/windows/ActivityIcon.h"

#include "framework/UIUtility.h"
#include "ui/windows/PopWindowManager.h"

engine::Node* ActivityIcons::Add(const std::string& path, int level) {
    engine::Node* icon = UIUtility::CreateObj(path);
    PopWindowManager::Instance()->RegisteActivityEntranceObject(icon, level);
    return icon;
}

void ActivityIcons::Remove(engine::Node& icon) {
    PopWindowManager::Instance()->UnregisteActivityEntranceObject(&icon);
    icon.Destroy();
}
