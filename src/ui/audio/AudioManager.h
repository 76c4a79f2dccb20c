#pragma once
#include "engine/core/Step.h"
#include "framework/TemplateSingleton.h"
#include "tables/AudioType.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct AudioClip;
class AudioSource;
} // namespace engine

// Plays all sounds and music of the game. Each has a name in AudioType and a file of that name in Audio/Sound
// or Audio/Music; one without a file is silence and a line in the log.
//
//   AudioManager::PlaySound(AudioType::Click);
//   AudioManager::PlaySoundBGM(AudioType::LobbyBGM);
//
// Views needn't ask whether the manager is there: before the game has started and after its end nothing
// sounds.
class AudioManager : public TemplateSingleton<AudioManager> {
    COMPONENT(AudioManager, TemplateSingleton<AudioManager>)
public:
    static constexpr int MaxBetSound = 9; // bets on the ladder that sound apart, in each direction

    // Each sound plays once at a time and begins again when it is asked for again. The table SpecialSound may
    // have a volume of its own for it. False if nothing sounds.
    static bool PlaySound(AudioType type, bool loop = false, float volume = 0.5f);
    static void StopSound(AudioType type);
    static bool IsPlayingSound(AudioType type);
    static void StopAllSound();
    // For short sounds that overlap themselves, such as landing coins. They can't be stopped, and those that
    // would be too many are dropped.
    static bool PlayEffectSound(AudioType type, float volume = 0.5f);

    static float GetSeconds(AudioType type); // 0 for a sound that has no file
    // How loud a machine wants a sound of its own, by its sheet Audio.
    static float GetVolumByAudioType(AudioType type);
    static void PlayOwnSound(AudioType type); // that loud

    // One of the sounds that differ in their number only: of "SpinReel" SpinReel1 to SpinReel4.
    static AudioType RollSound(std::string_view group);
    // A machine's own spin sound, from M5_SpinReel1 to that with the number count; LobbyBGM if it has none.
    static AudioType RollSound(std::string_view machine, int count);

    // Music fades over to music within twice the time. None is silence.
    static void PlaySoundBGM(AudioType type, float fadeSeconds = 0.5f);
    static void StopSoundBGM();
    static AudioType GetCurrentBGM(); // also while the player has switched music off
    static bool SoundBGMIsPlaying(AudioType type) { return GetCurrentBGM() == type; }

    // The music of the machine that is being played; free spins may have their own.
    static AudioType GetMachineBGM(); // None outside of a machine
    static bool MachineBGMIsPlaying();
    static void StopMachineBGM();
    static void ResumeMachineBGM();

    // The player of the music, whatever it plays. After a stop it begins anew.
    static void PlayBackgroundMusic();
    static void StopBackgroundMusic();
    static void FadeBackGroundMusicVolumeToTarget(float target, float seconds);

    // What the player wants to hear.
    static bool IsMusicOn();
    static void SetMusicOn(bool value);
    static bool IsSoundOn();
    static void SetSoundOn(bool value);

    void OnCreate() override;

private:
    engine::AudioSource* PlayerOf(AudioType type) const; // null if it has never sounded
    engine::Step CrossFade(float seconds);
    engine::Step FadeVolume(float target, float seconds);

    engine::Ref<engine::AudioSource> backgroundMusic;
    engine::Ref<engine::Node> effectMusic; // carries the players of sounds

    std::map<AudioType, engine::AudioSource*> _playingEffect;
    std::vector<engine::AudioSource*> _audioSourceList;           // of PlayEffectSound
    std::vector<std::shared_ptr<const engine::AudioClip>> _cache; // ready for their first use
    AudioType _currBgMusic = AudioType::None;
    engine::StepHandle _bgmCross;
};
