#include "userdata/UserDataFileController.h"

#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"

#include <filesystem>

namespace {

// No id leads out of the folder, and no two give the same name.
std::string ToFileName(const std::string& id) {
    std::string name;
    for (const char letter : id) {
        if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '-') {
            name += letter;
        } else {
            char code[4];
            std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(letter));
            name += code;
        }
    }
    return name;
}

} // namespace

std::string UserDataFileController::GetUserDataFileName(const std::string& name) {
    if (UserLoginStateHelper::IsDeviceLoginState())
        return name;
    return ToFileName(UserDeviceLocalData::Instance().GetCurrSocialAppID) + "_" + name;
}

void UserDataFileController::CreateSocialIDUserDataFile() {
    const std::string name = GetUserDataFileName(UserBasicData::Name);
    std::error_code none;
    if (name != UserBasicData::Name &&
        !std::filesystem::exists(engine::World::Current().application.dataFolder + "/" + name, none))
        UserBasicData::Instance().SaveForFirstLoad(); // and the machines with it
}

void UserDataFileController::LoadAllFile() {
    UserBasicData::Instance().Load();
    UserMachineData::Instance().Load();
    TovrelEventManager& events = TovrelEventManager::instance();
    events.Raise(UserDataLoadEvent());
    events.Raise(MachineUnlockEvent());
    events.Raise(CreditsChangeEvent{0, CreditsChangeSource::None});
}

void UserDataFileController::SaveAllFile() {
    UserBasicData::Instance().Save(); // and the machines with it
}
