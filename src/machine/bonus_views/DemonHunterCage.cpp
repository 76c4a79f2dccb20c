/*
 * Shows a caught monster in its cage. StartCage fills in picture, caption, howl and prize,
 * switches the node on and sleeps until the animation reports its end. Meanwhile the clip calls
 * the other methods, which read _howl and _win, so both are stored before the node becomes active.
 */
#include "machine/bonus_views/DemonHunterCage.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ScreenShake.h"
#include "ui/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(
    DemonHunterCage,
    FIELD(_animator),
    FIELD(MonsterImage),
    FIELD(_name),
    FIELD(WinTicker),
    FIELD(_screenShake),
    CLIP_EVENT(MonsterHowlStart),
    CLIP_EVENT(StartCloseCage),
    CLIP_EVENT(ShakeScreen),
    CLIP_EVENT(StartShowWinNumber))

namespace {

constexpr float kCount = 2; // seconds

struct Monster {
    const char* name;
    const char* caption;
    AudioType howl;
};
// The first stands for any other.
constexpr Monster kMonsters[] = {
    {"Ogre", "OGRE!", AudioType::M87_Ogre},
    {"Werewolf", "WEREWOLF!", AudioType::M87_Werewolf},
    {"Succubus", "SUCCUBUS!", AudioType::M87_Succubue},
    {"Vampire", "VAMPIRE!", AudioType::M87_Vampire},
};

} // namespace

Step DemonHunterCage::StartCage(std::string monster, std::uint64_t win) {
    // The names are compared as text because monster is a std::string, and the match is exact:
    // "ogre" is not found and gets the first row.
    const auto* known = std::ranges::find(kMonsters, monster, &Monster::name);
    const Monster& caught = known == std::end(kMonsters) ? kMonsters[0] : *known;
    MonsterImage->sprite = std::string("Images/Machines/M87/Caged_") + caught.name;
    MonsterImage->SetNativeSize();
    _name->text = caught.caption;
    _howl = caught.howl;
    _win = win;
    // The count starts later, when the clip calls StartShowWinNumber. Until then this 0 hides the
    // prize of the previous monster.
    WinTicker->text->text = "0";
    GetNode().SetActive(true);
    co_await _animator->NextEvent("OnAnimationEnd");
    GetNode().SetActive(false);
}

void DemonHunterCage::MonsterHowlStart() {
    AudioManager::PlayOwnSound(_howl);
}

void DemonHunterCage::StartCloseCage() {
    AudioManager::PlayOwnSound(AudioType::M87_CloseCage);
}

void DemonHunterCage::ShakeScreen() {
    _screenShake->OneTimeShake();
}

void DemonHunterCage::StartShowWinNumber() {
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    WinTicker->StartTick(0, _win, kCount);
}
