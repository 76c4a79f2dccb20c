#pragma once
#include "engine/core/Component.h"
#include "userdata/LevelData.h"

#include <cstdint>

namespace engine {
class Image;
class Text;
} // namespace engine

// What one side has to offer: the server, or this device.
class UserDataColumn : public engine::Component {
    COMPONENT(UserDataColumn, engine::Component)
public:
    void ShowText(std::uint64_t coins, int vipLevel, const LevelData& level, float progress);

private:
    engine::Ref<engine::Text> CoinsText, LevelText, VipLevelText;
    engine::Ref<engine::Image> VipIcon;
};

// The question which data to keep. Whoever is about to give up the higher level is asked once more.
class UserDataAsk : public engine::Component {
    COMPONENT(UserDataAsk, engine::Component)
public:
    void OnEnable() override;
    void OnDisable() override; // also if the data have changed: what he was about to give up is another

    void SendUseServerMessage();
    void SendLocalMessage();

private:
    void AskAgain(bool isHigher, void (*choose)());

    engine::Ref<UserDataColumn> UseServerText, UseLocalText;
    engine::Ref<engine::Node> _warning; // while he is asked once more
    LevelData _level;                   // of the server's copy
};

class UserDataChooseWarningController : public engine::Component {
    COMPONENT(UserDataChooseWarningController, engine::Component)
public:
    void Init(void (*yesCallback)());
    void YesButtonDown();
    void CloseSelf();

private:
    engine::Ref<engine::Text> _title;
    void (*_yesCallback)() = nullptr;
};

// The data that was kept, once a difference has been settled without asking.
class UserDataNotice : public engine::Component {
    COMPONENT(UserDataNotice, engine::Component)
public:
    void OnEnable() override;

private:
    engine::Ref<engine::Text> LevelText, CreditsText, VipLevelText;
};
