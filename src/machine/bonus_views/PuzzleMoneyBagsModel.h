#pragma once
#include "machine/bonus_views/PuzzleTapBoxChar.h"
#include "tables/AudioType.h"

namespace engine {
class Image;
}

// A safe whose door is closed until the player turns its wheel. Behind it are a bag of money, or a thief.
class PuzzleMoneyBagsModel : public PuzzleTapBoxChar {
    COMPONENT(PuzzleMoneyBagsModel, PuzzleTapBoxChar)
public:
    void Reset() override; // with another door
    void Open(float ratio) override;

    void TurnSlowly() { _turnsSlowly = true; } // when it is opened
    bool IsUnlocked() const { return _isUnlocked; }

    // Called by the clips in which the wheel turns.
    void OnTurn();
    void OnUnlocked() { _isUnlocked = true; }

private:
    engine::Step TurnWheel(float ratio);

    engine::Ref<engine::Image> _door, _itemIcon;
    std::vector<std::string> _doorImgs;
    std::vector<AudioType> _openDoorAudioTypes; // of each door
    std::vector<std::string> _amountImgs;       // the last one is no prize
    std::size_t _look = 0;                      // of the door
    bool _isUnlocked = false, _turnsSlowly = false;
};
