#include "engine/audio/Audio.h"

#include "engine/audio/AudioDevice.h"
#include "engine/core/World.h"

#include <cstring>

namespace engine {

// The first page of the file tells the rate, the last one the number of its last sample.
std::shared_ptr<const AudioClip>
AudioClip::Parse(const std::string& path, const std::string& text, Content& content) {
    constexpr std::size_t kCodec = 28, kRate = 40, kLastSample = 6; // places in a page
    std::uint32_t rate = 0;
    std::int64_t samples = 0;
    const std::size_t lastPage = text.rfind("OggS");
    if (text.size() >= kRate + sizeof(rate) && text.compare(kCodec, 7, "\1vorbis") == 0 &&
        lastPage != text.npos && text.size() >= lastPage + kLastSample + sizeof(samples)) {
        std::memcpy(&rate, &text[kRate], sizeof(rate));
        std::memcpy(&samples, &text[lastPage + kLastSample], sizeof(samples));
    }
    if (rate == 0 || samples <= 0) {
        content.Report(path + ": damaged, or no Ogg Vorbis file");
        return nullptr;
    }
    return std::make_shared<AudioClip>(AudioClip{path, text, static_cast<double>(samples) / rate});
}

Audio::Audio() = default;
Audio::~Audio() = default;

void Audio::OpenDevice() {
    _device = AudioDevice::Open();
}

std::shared_ptr<const AudioClip> Audio::Find(const std::string& clip) const {
    return World::Current().content.Load<AudioClip>(clip + AudioClip::kExtension);
}

void Audio::SetPaused(bool value) {
    const double now = World::Current().clock.RealTime();
    if (value == (_pausedAt >= 0))
        return;
    if (!value)
        _pausedSeconds += now - _pausedAt;
    _pausedAt = value ? now : -1;
    if (_device)
        _device->SetPaused(value);
}

void Audio::SetMuted(bool value) {
    if (_device)
        _device->SetMuted(value);
}

double Audio::Time() const {
    return (_pausedAt >= 0 ? _pausedAt : World::Current().clock.RealTime()) - _pausedSeconds;
}

int Audio::StartVoice(std::shared_ptr<const AudioClip> clip, bool loop, float volume, bool playsWhileMuted) {
    return _device ? _device->Play(std::move(clip), loop, volume, playsWhileMuted) : 0;
}

void Audio::SetVolume(int voice, float volume) {
    if (voice)
        _device->SetVolume(voice, volume);
}

void Audio::StopVoice(int voice) {
    if (voice)
        _device->Stop(voice);
}

} // namespace engine
