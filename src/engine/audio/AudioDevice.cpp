#include "engine/audio/AudioDevice.h"

#include "engine/audio/Audio.h"
#include "engine/core/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <cmath>

namespace engine {
namespace {

constexpr int kRate = 44100; // that of all our files: others would be converted, which leaves seams in loops
constexpr int kBufferSize = 1024; // 23 ms
constexpr int kMaxVoices = 32;
// Sounds are made to be played at volume 0.5.
constexpr float kFullVolume = 2;
// Of sounds that are kept decoded; each takes 176 kB.
constexpr double kMaxDecodedSeconds = 340;

// Above this, sums are rounded off softly where the device would cut them.
constexpr float kKnee = 0.8f;

std::int16_t Limit(float value) {
    const float size = std::abs(value);
    if (size > kKnee)
        value = std::copysign(kKnee + (1 - kKnee) * std::tanh((size - kKnee) / (1 - kKnee)), value);
    return static_cast<std::int16_t>(std::lround(value * 32767));
}

} // namespace

std::unique_ptr<AudioDevice> AudioDevice::Open() {
    // The decoder must be there before the device opens: from then on several threads use it.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || !(Mix_Init(MIX_INIT_OGG) & MIX_INIT_OGG) ||
        Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, 2, kBufferSize, nullptr, 0) != 0) {
        LogWarning("no sound: ", SDL_GetError());
        return nullptr;
    }
    return std::unique_ptr<AudioDevice>(new AudioDevice);
}

AudioDevice::AudioDevice() {
    const auto mix = [](void* device, Uint8* out, int bytes) {
        static_cast<AudioDevice*>(device)->Mix(reinterpret_cast<std::int16_t*>(out), bytes / 2);
    };
    Mix_HookMusic(mix, this);
}

AudioDevice::~AudioDevice() {
    Mix_HookMusic(nullptr, nullptr);
    _voices.clear();
    _decoded.clear(); // waits for what is being decoded
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

int AudioDevice::Play(std::shared_ptr<const AudioClip> clip, bool loop, float volume, bool playsWhileMuted) {
    std::shared_future<Samples> samples = Decode(std::move(clip));
    const std::lock_guard lock(_mutex);
    std::erase_if(_voices, [](const Voice& voice) { return voice.isOver; });
    const auto isSounding = [](const Voice& voice) { return !voice.isStopping; };
    if (std::ranges::count_if(_voices, isSounding) >= kMaxVoices) {
        const auto isShort = [&](const Voice& voice) { return isSounding(voice) && !voice.loop; };
        auto oldest = std::ranges::find_if(_voices, isShort);
        if (oldest == _voices.end())
            oldest = std::ranges::find_if(_voices, isSounding);
        End(*oldest);
    }
    _voices.push_back({++_lastNumber, loop, playsWhileMuted, volume, volume, std::move(samples)});
    return _lastNumber;
}

void AudioDevice::SetVolume(int voice, float volume) {
    const std::lock_guard lock(_mutex);
    if (Voice* found = Find(voice))
        found->target = volume;
}

void AudioDevice::Stop(int voice) {
    const std::lock_guard lock(_mutex);
    if (Voice* found = Find(voice))
        End(*found);
}

void AudioDevice::SetPaused(bool value) {
    const std::lock_guard lock(_mutex);
    _isPaused = value;
}

void AudioDevice::SetMuted(bool value) {
    const std::lock_guard lock(_mutex);
    _isMuted = value;
}

std::shared_future<AudioDevice::Samples> AudioDevice::Decode(std::shared_ptr<const AudioClip> clip) {
    const auto found = std::ranges::find(_decoded, clip, &Decoded::clip);
    if (found != _decoded.end()) {
        std::rotate(found, found + 1, _decoded.end());
        return _decoded.back().samples;
    }
    const auto decode = [clip]() -> Samples {
        SDL_RWops* source = SDL_RWFromConstMem(clip->bytes.data(), static_cast<int>(clip->bytes.size()));
        Mix_Chunk* chunk = Mix_LoadWAV_RW(source, 1);
        if (!chunk) {
            LogWarning(clip->path, ": ", Mix_GetError());
            SDL_TLSCleanup(); // SDL keeps this text for each thread and does not see ours end
            return {};
        }
        const auto* const first = reinterpret_cast<const std::int16_t*>(chunk->abuf);
        Samples samples(first, first + chunk->alen / sizeof(std::int16_t));
        Mix_FreeChunk(chunk);
        return samples;
    };
    _decoded.push_back({clip, std::async(std::launch::async, decode)});
    double seconds = 0;
    for (const Decoded& decoded : _decoded)
        seconds += decoded.clip->seconds;
    while (seconds > kMaxDecodedSeconds && _decoded.size() > 1) {
        seconds -= _decoded.front().clip->seconds;
        _decoded.erase(_decoded.begin());
    }
    return _decoded.back().samples;
}

AudioDevice::Voice* AudioDevice::Find(int voice) {
    const auto found = std::ranges::find(_voices, voice, &Voice::number);
    return found == _voices.end() ? nullptr : &*found;
}

void AudioDevice::End(Voice& voice) {
    voice.isStopping = true;
    voice.isOver = voice.position == 0; // not yet heard
}

void AudioDevice::Mix(std::int16_t* out, std::size_t count) {
    const std::lock_guard lock(_mutex);
    _sum.assign(count, 0);
    if (_unpaused > 0 || !_isPaused) {
        for (Voice& voice : _voices) {
            if (!voice.playsWhileMuted)
                Add(voice);
        }
        Fade(_unmuted, _isMuted);
        for (Voice& voice : _voices) {
            if (voice.playsWhileMuted)
                Add(voice);
        }
        Fade(_unpaused, _isPaused);
    }
    std::ranges::transform(_sum, out, Limit);
}

void AudioDevice::Fade(float& loudness, bool isSilent) {
    const float target = isSilent ? 0 : 1;
    const float step = (target - loudness) / static_cast<float>(_sum.size());
    for (std::size_t i = 0; i < _sum.size(); ++i)
        _sum[i] *= loudness + step * static_cast<float>(i);
    loudness = target;
}

void AudioDevice::Add(Voice& voice) {
    if (voice.isOver || voice.samples.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return;
    const Samples& samples = voice.samples.get();
    if (voice.isStopping)
        voice.target = 0;
    const float scale = kFullVolume / 32768;
    const float first = voice.volume * scale;
    const float step = (voice.target - voice.volume) * scale / static_cast<float>(_sum.size());
    for (std::size_t i = 0; i < _sum.size(); ++i) {
        if (voice.position == samples.size()) {
            if (!voice.loop || samples.empty()) {
                voice.isOver = true;
                return;
            }
            voice.position = 0;
        }
        _sum[i] += samples[voice.position++] * (first + step * static_cast<float>(i));
    }
    voice.volume = voice.target;
    voice.isOver = voice.isStopping;
}

} // namespace engine
