#include "engine/audio/AudioSource.h"

#include "engine/core/World.h"

#include <cmath>

namespace engine {

COMPONENT_TYPE(
    AudioSource,
    FIELD(clip),
    FIELD(loop),
    FIELD(volume),
    FIELD(playsOnEnable),
    FIELD(playsWhileMuted),
    OPERATION(Play),
    OPERATION(Stop))

void AudioSource::Play() {
    Stop();
    if (!IsLive() || clip.empty())
        return;
    Audio& audio = World::Current().audio;
    std::shared_ptr<const AudioClip> found = audio.Find(clip);
    if (!found)
        return;
    _start = audio.Time();
    _length = found->seconds;
    _isLooping = loop;
    _voice = audio.StartVoice(std::move(found), loop, volume, playsWhileMuted);
}

void AudioSource::Stop() {
    World::Current().audio.StopVoice(_voice);
    _length = 0;
    _voice = 0;
}

bool AudioSource::IsPlaying() const {
    return _length > 0 && (_isLooping || World::Current().audio.Time() < _start + _length);
}

double AudioSource::Time() const {
    return IsPlaying() ? std::fmod(World::Current().audio.Time() - _start, _length) : 0;
}

void AudioSource::OnEnable() {
    if (playsOnEnable)
        Play();
}

void AudioSource::OnLateFrame() {
    if (IsPlaying())
        World::Current().audio.SetVolume(_voice, volume);
}

void AudioSource::Check(std::vector<std::string>& problems) {
    if (!clip.empty() && !World::Current().audio.Find(clip))
        problems.push_back("there is no sound \"" + clip + "\"");
}

} // namespace engine
