#include "userdata/UserDataFileController.h"

#include "engine/core/Files.h"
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
#include "utility/StringParsing.h"

#include <algorithm>
#include <cstring>
#include <filesystem>

namespace {

// The names of the files that are to be deleted, as long as any of them is left.
constexpr const char* kDeletion = "deletion";

std::filesystem::path DataFolder() {
    return engine::World::Current().application.dataFolder;
}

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

bool UserDataFileController::CreateSocialIDUserDataFile() {
    const std::string name = GetUserDataFileName(UserBasicData::Name);
    std::error_code none;
    return name == UserBasicData::Name || std::filesystem::exists(DataFolder() / name, none) ||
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

void UserDataFileController::DeleteAllFile() {
    const std::string ownId =
        "\nUserId \"" + UserBasicData::Instance().UDID.Get() + "\"\n"; // its line in a file
    std::string names = "UserDeviceLocalData\n";
    for (const auto& file : std::filesystem::directory_iterator(DataFolder())) {
        const std::string name = file.path().stem(); // there may be an older copy beside it
        if (name.ends_with(UserBasicData::Name) &&
            engine::ReadFile(file.path()).value_or("").find(ownId) != ownId.npos) {
            const std::string login = name.substr(0, name.size() - std::strlen(UserBasicData::Name));
            names += name + "\n" + login + UserMachineData::Name + "\n";
        }
    }
    engine::ReplaceFile(DataFolder() / kDeletion, names, /*sync=*/true);
    UserBasicData::Instance().DeleteFile();
    UserMachineData::Instance().DeleteFile();
    UserDeviceLocalData::Instance().DeleteFile();
    UserDeviceLocalData::Instance().NotificationToggle = false; // nobody is left to remind
    FinishDeletion();
}

void UserDataFileController::FinishDeletion() {
    const std::optional<std::string> list = engine::ReadFile(DataFolder() / kDeletion);
    if (!list)
        return;
    const std::vector<std::string> names = StringUtility::Split(*list, '\n');
    for (const auto& file : std::filesystem::directory_iterator(DataFolder())) {
        if (std::ranges::count(names, file.path().stem().string()) > 0)
            std::filesystem::remove(file.path());
    }
    std::filesystem::remove(DataFolder() / kDeletion);
}
