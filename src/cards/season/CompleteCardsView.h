#pragma once
#include "cards/season/CardSysPopWindow.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// The player has all cards of a group, or of the album, and has been paid for them. About the group's id or
// the number of albums before this one (int).
class CompleteCardsView : public CardSysPopWindow {
    COMPONENT(CompleteCardsView, CardSysPopWindow)
public:
    void Show() override;
    void Close() override;

private:
    // Each of the two has its own.
    engine::Ref<engine::Image> _groupIcon;
    engine::Ref<engine::Text> _groupNameText, _groupRewardText;
    engine::Ref<engine::Text> _finalRewardText;
};
