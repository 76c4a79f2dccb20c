/*
 * Runs one safe: Reset gives it a random door and picture, Open starts the wheel's clip, and when
 * that clip calls OnUnlocked, TurnWheel plays the door's sound and lets the base class open it.
 */
#include "machine/bonus_views/PuzzleMoneyBagsModel.h"

#include "engine/view/Image.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleMoneyBagsModel,
    FIELD(_door),
    FIELD(_itemIcon),
    FIELD(_doorImgs),
    FIELD(_openDoorAudioTypes),
    FIELD(_amountImgs),
    CLIP_EVENT(OnTurn),
    CLIP_EVENT(OnUnlocked))

namespace {

std::size_t ChooseAnyOf(std::size_t count) {
    const auto chosen = static_cast<std::size_t>(RandomUtility::UnseededFloat() * static_cast<float>(count));
    // Keeps the index in range if the product reaches count. An empty list isn't allowed, as count
    // - 1 would wrap around.
    return std::min(chosen, count - 1);
}

} // namespace

void PuzzleMoneyBagsModel::Reset() {
    PuzzleTapBoxChar::Reset();
    _isUnlocked = _turnsSlowly = false;
    _look = ChooseAnyOf(_doorImgs.size());
    _door->sprite = _doorImgs[_look];
    // The last picture stands for no prize and is left out; Open sets it for a ratio of 0. Of four
    // pictures, one of the first three is chosen.
    _itemIcon->sprite = _amountImgs[ChooseAnyOf(_amountImgs.size() - 1)];
}

void PuzzleMoneyBagsModel::Open(float ratio) {
    Spend();
    if (ratio == 0)
        _itemIcon->sprite = _amountImgs.back();
    Start(TurnWheel(ratio));
}

Step PuzzleMoneyBagsModel::TurnWheel(float ratio) {
    Play(_turnsSlowly ? "TurnSlowly" : "Turn");
    co_await Until([this] { return _isUnlocked; });
    AudioManager::PlaySound(_openDoorAudioTypes[_look]);
    AudioManager::PlaySound(ratio > 0 ? AudioType::MailBoxCollectCredits : AudioType::M73_FreeSpinTip);
    PuzzleTapBoxChar::Open(ratio);
}

void PuzzleMoneyBagsModel::OnTurn() {
    AudioManager::PlaySound(AudioType::M73_OpenDoor4);
}
