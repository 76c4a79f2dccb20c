#include "ui/audio/AudioManager.h"

#include "assets/AssetManager.h"
#include "assets/MachineAssetManager.h"
#include "config/SpecialSoundConfig.h"
#include "core/spin/BasicConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "tables/SerializeAudioData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/RandomUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(AudioManager, FIELD(backgroundMusic), FIELD(effectMusic))

namespace {

constexpr int kAudioSourcePoolSize = 7;

std::string GetSoundPath(AudioType type) {
    return "Audio/Sound/" + std::string(NameOf(type));
}

std::string GetMusicPath(AudioType type) {
    return "Audio/Music/" + std::string(NameOf(type));
}

AudioSource* AddPlayer(Node& parent, std::string_view name) {
    return Node::Create(std::string(name), &parent)->Add<AudioSource>();
}

// False also if there is no such file.
bool CanHear(AudioType type) {
    return type != AudioType::None && AudioManager::IsSoundOn() &&
        AssetManager::Instance().LoadMachineAudioAsset(GetSoundPath(type));
}

bool Play(AudioSource& player, AudioType type, bool loop, float volume) {
    player.clip = GetSoundPath(type);
    player.loop = loop;
    player.volume = volume;
    player.Play();
    return player.IsPlaying();
}

} // namespace

void AudioManager::OnCreate() {
    for (int i = 0; i < kAudioSourcePoolSize; ++i)
        _audioSourceList.push_back(AddPlayer(*effectMusic, "Effect"));
    // So that a first sound never waits for its file. Music among them is too long to keep.
    for (int i = 0; i < static_cast<int>(AudioType::Count); ++i) {
        const std::string path = GetSoundPath(static_cast<AudioType>(i)) + AudioClip::kExtension;
        if (path.find("BGM") != path.npos || path.find("Bgm") != path.npos)
            continue;
        if (auto clip = World::Current().content.Find<AudioClip>(path))
            _cache.push_back(std::move(clip));
    }
}

AudioSource* AudioManager::PlayerOf(AudioType type) const {
    const auto found = _playingEffect.find(type);
    return found == _playingEffect.end() ? nullptr : found->second;
}

bool AudioManager::PlaySound(AudioType type, bool loop, float volume) {
    AudioManager* self = Instance();
    if (!self || !CanHear(type))
        return false;
    AudioSource*& player = self->_playingEffect[type];
    if (!player)
        player = AddPlayer(*self->effectMusic, NameOf(type));
    return Play(*player, type, loop, SpecialSoundConfig::Instance().GetSoundVolumn(type).value_or(volume));
}

void AudioManager::StopSound(AudioType type) {
    AudioManager* self = Instance();
    if (AudioSource* player = self ? self->PlayerOf(type) : nullptr)
        player->Stop();
}

bool AudioManager::IsPlayingSound(AudioType type) {
    const AudioManager* self = Instance();
    const AudioSource* player = self ? self->PlayerOf(type) : nullptr;
    return player && player->IsPlaying();
}

void AudioManager::StopAllSound() {
    if (AudioManager* self = Instance()) {
        for (const auto& [type, player] : self->_playingEffect)
            player->Stop();
    }
}

bool AudioManager::PlayEffectSound(AudioType type, float volume) {
    AudioManager* self = Instance();
    if (!self || !CanHear(type))
        return false;
    const auto free = std::ranges::find_if_not(self->_audioSourceList, &AudioSource::IsPlaying);
    return free != self->_audioSourceList.end() && Play(**free, type, /*loop=*/false, volume);
}

float AudioManager::GetSeconds(AudioType type) {
    if (type == AudioType::None)
        return 0;
    const auto clip = AssetManager::Instance().LoadMachineAudioAsset(GetSoundPath(type));
    return clip ? static_cast<float>(clip->seconds) : 0;
}

float AudioManager::GetVolumByAudioType(AudioType type) {
    const auto machine = MachineAssetManager::IsStartWithMachineName(std::string(NameOf(type)));
    const auto volumes = machine
        ? AssetManager::Instance().LoadExcelAsset<SerializeAudioSheet>("Machine/", *machine, "Audio")
        : nullptr;
    if (!volumes)
        return 1;
    const auto row = std::ranges::find(volumes->DataArray, type, &SerializeAudioData::Type);
    return row == volumes->DataArray.end() ? 1 : row->AudioVolume;
}

void AudioManager::PlayOwnSound(AudioType type) {
    PlaySound(type, /*loop=*/false, GetVolumByAudioType(type));
}

AudioType AudioManager::RollSound(std::string_view group) {
    std::vector<AudioType> sounds;
    for (const EnumNames::Entry& entry : NamesOf(AudioType()).Entries()) {
        const std::size_t digit = entry.name.find_first_of("0123456789");
        if (digit != entry.name.npos && std::string_view(entry.name).substr(0, digit) == group)
            sounds.push_back(static_cast<AudioType>(entry.value));
    }
    return sounds.empty() ? AudioType::None : RandomUtility::RandomIndexWithoutRandomGenerator(sounds);
}

AudioType AudioManager::RollSound(std::string_view machine, int count) {
    const int number = RandomUtility::RandomRangeWithoutRandomGenerator(1, count);
    return FromName<AudioType>(std::string(machine) + "_SpinReel" + std::to_string(number))
        .value_or(AudioType::LobbyBGM);
}

void AudioManager::PlaySoundBGM(AudioType type, float fadeSeconds) {
    AudioManager* self = Instance();
    if (!self || type == self->_currBgMusic)
        return;
    self->_currBgMusic = type;
    self->_bgmCross.Stop();
    self->_bgmCross = self->Start(self->CrossFade(IsMusicOn() ? fadeSeconds : 0));
}

Step AudioManager::CrossFade(float seconds) {
    co_await FadeVolume(0, seconds);
    backgroundMusic->clip = _currBgMusic == AudioType::None ? "" : GetMusicPath(_currBgMusic);
    if (IsMusicOn())
        backgroundMusic->Play();
    co_await FadeVolume(1, seconds);
}

// From whatever an earlier fade has left.
Step AudioManager::FadeVolume(float target, float seconds) {
    const float from = backgroundMusic->volume;
    co_await Tween(seconds, Ease::Linear, [this, from, target](float share) {
        backgroundMusic->volume = std::lerp(from, target, share);
    });
}

void AudioManager::StopSoundBGM() {
    PlaySoundBGM(AudioType::None, 0);
}

AudioType AudioManager::GetCurrentBGM() {
    const AudioManager* self = Instance();
    return self ? self->_currBgMusic : AudioType::None;
}

AudioType AudioManager::GetMachineBGM() {
    const CoreMachine* machine = PlayedMachine::Instance().Core;
    if (!machine)
        return AudioType::None;
    const BasicConfig& basic = machine->Config().BasicConfig;
    const bool isFree = machine->SmallGameState() == SmallGameState::FreeSpin;
    if (isFree && basic.SpecialBGM != AudioType::None)
        return basic.SpecialBGM;
    return basic.MachineBGM == AudioType::None ? AudioType::MachineBGM : basic.MachineBGM;
}

bool AudioManager::MachineBGMIsPlaying() {
    const AudioType music = GetMachineBGM();
    return music != AudioType::None && SoundBGMIsPlaying(music);
}

void AudioManager::StopMachineBGM() {
    if (GetMachineBGM() != AudioType::None)
        StopSoundBGM();
}

void AudioManager::ResumeMachineBGM() {
    const AudioType music = GetMachineBGM();
    if (music != AudioType::None)
        PlaySoundBGM(music);
}

void AudioManager::PlayBackgroundMusic() {
    if (AudioManager* self = Instance())
        self->backgroundMusic->Play();
}

void AudioManager::StopBackgroundMusic() {
    if (AudioManager* self = Instance())
        self->backgroundMusic->Stop();
}

void AudioManager::FadeBackGroundMusicVolumeToTarget(float target, float seconds) {
    if (AudioManager* self = Instance()) {
        self->_bgmCross.Complete(); // the music that it was bringing is there at once
        self->_bgmCross = self->Start(self->FadeVolume(target, seconds));
    }
}

bool AudioManager::IsMusicOn() {
    return UserDeviceLocalData::Instance().IsMusicOn;
}

void AudioManager::SetMusicOn(bool value) {
    UserDeviceLocalData::Instance().IsMusicOn = value;
    value ? PlayBackgroundMusic() : StopBackgroundMusic();
}

bool AudioManager::IsSoundOn() {
    return UserDeviceLocalData::Instance().IsSoundOn;
}

void AudioManager::SetSoundOn(bool value) {
    UserDeviceLocalData::Instance().IsSoundOn = value;
    if (!value)
        StopAllSound();
}
