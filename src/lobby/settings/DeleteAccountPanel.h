#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// Asks whether the player wants to delete the account. It goes on the game server first: if that can't be
// reached nothing is deleted. Then it goes from this device, and the game ends.
class DeleteAccountPanel : public engine::Component {
    COMPONENT(DeleteAccountPanel, engine::Component)
public:
    void OnEnable() override;
    void DeleteAccount();
    void ClosePanel();

private:
    void OnServerCopyCleared(bool isCleared);
    void DeleteEverything();

    engine::Ref<engine::Text> UserInfo, LevelInfo, CreditsInfo;
};
