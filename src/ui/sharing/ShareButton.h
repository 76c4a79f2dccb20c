#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class Toggle;
} // namespace engine

enum class SharePlace;

// Ends the celebration of a win. Players who are logged in with Facebook may tick that their friends hear of
// it.
class ShareButton : public engine::Component {
    COMPONENT(ShareButton, engine::Component)
public:
    void ChangeShareText(SharePlace place, const std::string& text = "", int tournamentRank = 1);
    void ShareButtonDown(); // once for each text

    engine::Event<bool> ShareFinishedEvent; // whether there was anything to share

    void OnEnable() override;

private:
    void Share();

    engine::Ref<engine::Toggle> SToggle;
    bool _canShare = false;
    std::string _currString, _currSharePhotoURL;
};
