#pragma once
#include "engine/core/Component.h"
#include "engine/core/Step.h"

class CloseAndOpenUI;

// What drops down from the gear in the bars: music, sound, and the ways to the rules and all other settings.
// A touch beside it or the back key closes it.
class SettingMenu : public engine::Component {
    COMPONENT(SettingMenu, engine::Component)
public:
    static void Show(engine::Node& parent); // hangs it there; only while none is open
    static bool IsOpen();
    static void Close();

    void OnEnable() override;
    void MusicOnClick();
    void SoundOnClick();
    void LikeUsOnClick();
    void GameRuleOnClick();
    void SettingOnClick();
    void CloseOnClick() { Close(); }

private:
    void Refresh();
    engine::Step Drop();
    engine::Step Go();

    inline static engine::Ref<SettingMenu> _me;

    engine::Ref<engine::Node> _panel;
    engine::Ref<engine::Node> _gameRuleObject; // only in machines
    engine::Ref<CloseAndOpenUI> _musicToggle, _soundToggle;
    engine::StepHost _motions; // which go on when the menu is hidden
};
