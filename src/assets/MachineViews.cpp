/*
 * Creates an object from a machine's content, and logs and returns null if its template can't be
 * loaded.
 */
#include "assets/MachineViews.h"

#include "assets/AssetManager.h"
#include "engine/core/Template.h"
#include "framework/LogUtility.h"
#include "framework/UIUtility.h"

using namespace engine;

Node* UIUtility::CreateMachineAsset(
    const std::string& assetPath,
    const std::string& machine,
    Node* parent,
    bool resetPosition,
    bool resetRotation,
    bool resetScale) {
    // CreateObj is given only the path and not the machine, so the machine's content has to be
    // loaded before it.
    if (AssetManager::Instance().LoadMachineAsset<Template>(assetPath, machine))
        return CreateObj(assetPath, parent, resetPosition, resetRotation, resetScale);
    LogUtility::Log("CreateMachineAsset failed path = ", assetPath, " machine = ", machine);
    return nullptr;
}
