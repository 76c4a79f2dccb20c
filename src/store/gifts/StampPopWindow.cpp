/*
 * Shows how a new seal falls into the stamp book. Seal draws the book as it was before and starts
 * Stamp, which drops the last seal. A full book then shows its reward and waits for the player,
 * while one that is not full closes by itself. OnClose reports the end, and StampBookView
 * refreshes on it.
 */
#include "store/gifts/StampPopWindow.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/StoreStampManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/windows/PopWindowManager.h"
#include "utility/StringUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(StampPopWindow, FIELD(stampStars), FIELD(Hit), FIELD(Reward), FIELD(rewardText))

namespace {

constexpr float kFrom = 3.2f, kFall = 0.28f;  // size and seconds of the falling seal
constexpr double kBefore = 0.35, kLook = 1.4; // seconds to look at the book without the seal, and with it

} // namespace

// The count includes the new seal, so it must be at least 1 and at most the number of stars. With
// 3, the stars 0 and 1 are lit at once and star 2 falls.
void StampPopWindow::Seal(int starCount, std::uint64_t reward) {
    _isBookFull = starCount == StoreStampManager::STAMP_COUNT;
    for (int star = 0; star < std::ssize(stampStars); ++star)
        stampStars[static_cast<std::size_t>(star)]->SetActive(star < starCount - 1);
    rewardText->text = StringUtility::FormatNumberStringWithComma(reward);
    Start(Stamp(starCount));
}

Step StampPopWindow::Stamp(int starCount) {
    co_await Seconds(kBefore);
    Node& seal = *stampStars[static_cast<std::size_t>(starCount - 1)];
    seal.SetActive(true);
    co_await Tween(kFall, Ease::InQuad, [&seal](float share) {
        // The seal shrinks from 3.2 to its real size while it fades in: at a share of 0.5 it has
        // size 2.1 and is half transparent.
        const float size = std::lerp(kFrom, 1.0f, share);
        seal.SetScale({size, size, 1});
        seal.alpha = share;
    });
    AudioManager::PlaySound(AudioType::StopReelSpecial1);
    Hit->SetWorldPosition(seal.WorldPosition());
    Hit->SetActive(true);
    co_await Seconds(kLook);
    if (_isBookFull) {
        AudioManager::PlaySound(AudioType::NormalHighWin);
        Reward->SetActive(true);
    } else {
        Close();
    }
}

// By its button or with the back key.
void StampPopWindow::OnClose() {
    // Coins fly only for a full book, the one case in which the reward is shown.
    if (_isBookFull)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    PopWindowManager::Instance()->OnStampPopWindowClosed.Raise();
}
