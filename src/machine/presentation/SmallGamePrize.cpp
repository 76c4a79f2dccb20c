/*
 * Presents a bonus game on a board, with its name and a prize that counts up from zero, and
 * finishes once the board's animation has ended.
 */
#include "machine/presentation/SmallGamePrize.h"

#include "config/LocalizationConfig.h"
#include "core/spin/CoreDefine.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(SmallGamePrize, FIELD(_board), FIELD(_animator), FIELD(_name), FIELD(_amount))

namespace {

constexpr float kCount = 2; // seconds, as its sound

// Most games are heard before they begin.
constexpr AudioType kTriggers[] = {
    AudioType::FreeSpinSwitch,
    AudioType::M56_Bonus,
    AudioType::M67_TrigDoubleDices,
    AudioType::M81_TrigBonus};

} // namespace

Step SmallGamePrize::Show(SmallGameState game, std::uint64_t amount) {
    const std::string rules = LocalizationConfig::Instance().GetValue("rules_" + std::string(NameOf(game)));
    // "Dice: roll them" would give "Dice". Without a colon the whole text is shown.
    _name->text = rules.substr(0, rules.find(':')); // they begin with it
    _amount->StartTick(0, amount, kCount);
    if (std::ranges::none_of(kTriggers, AudioManager::IsPlayingSound))
        AudioManager::PlaySound(AudioType::FreeSpinSwitch);
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    _board->SetActive(true);
    // The animation ends the show, not the count, so it has to raise this event, and not before
    // kCount has passed if the full amount is to be seen.
    co_await _animator->NextEvent("OnAnimationEnd");
    _board->SetActive(false);
}
