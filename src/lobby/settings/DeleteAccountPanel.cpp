/*
 * Shows whose account is at stake and carries out the deletion in two stages: first the server
 * copy, then the local files, the social login and the game itself. DeleteAccount starts it, and
 * OnServerCopyCleared decides whether DeleteEverything may follow. A player without a UDID skips
 * the server stage.
 */
#include "lobby/settings/DeleteAccountPanel.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "ui/scenes/LoadingManager.h"
#include "ui/windows/CommonTipsController.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataFileController.h"
#include "userdata/UserDataHelper.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    DeleteAccountPanel,
    FIELD(UserInfo),
    FIELD(LevelInfo),
    FIELD(CreditsInfo),
    OPERATION(DeleteAccount),
    OPERATION(ClosePanel))

void DeleteAccountPanel::OnEnable() {
    const UserBasicData& user = UserBasicData::Instance();
    const int level = static_cast<int>(user.UserLevel().Level);
    const std::uint64_t credits = CreditsManager::Instance().Credits();
    UserInfo->text = "Player ID: " + user.UDID.Get();
    LevelInfo->text = "Level: " + std::to_string(level);
    CreditsInfo->text = "Credits: " + StringUtility::FormatNumberStringWithComma(credits);
}

void DeleteAccountPanel::ClosePanel() {
    GetNode().SetActive(false);
}

void DeleteAccountPanel::DeleteAccount() {
    if (UserBasicData::Instance().UDID->empty()) { // no server knows the player
        DeleteEverything();
        return;
    }
    // The loading screen stays up while the server works. It is taken down only after a failure,
    // because success ends the game.
    LoadingManager::Instance().ShowLoading(true);
    UserDataHelper::Instance().ClearServerCopy(
        [panel = Ref(this)](bool isCleared) { panel->OnServerCopyCleared(isCleared); });
}

void DeleteAccountPanel::OnServerCopyCleared(bool isCleared) {
    // Local data goes only after the server has confirmed; otherwise the player keeps everything
    // and can try again.
    if (isCleared) {
        DeleteEverything();
        return;
    }
    LoadingManager::Instance().ShowLoading(false);
    CommonTipsController::Instance().ShowTips(
        "The game server can't be reached. Nothing has been deleted: please try again later.");
}

void DeleteAccountPanel::DeleteEverything() {
    // There is no way back from here, so each caller must have settled the server's copy first.
    UserDataFileController::DeleteAllFile();
    UserDataHelper::Instance().TryLogOutSocialApp();
    World::Current().application.Quit();
}
