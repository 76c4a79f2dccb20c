#pragma once
#include <cstdint>
#include <future>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

struct AudioClip;

// Makes audible what the sources play, and decides nothing: when a sound ends is up to the clock.
//
// SDL2_mixer opens the device and decodes. The mixing is our own, because SDL2_mixer changes a volume only
// from one buffer to the next, which clicks, and has room for one piece of music.
class AudioDevice {
public:
    static std::unique_ptr<AudioDevice> Open(); // null if there is none, with one line in the log
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    // The number of a new voice. It is decoded in the background first if it was not heard lately. When too
    // many sound at once, the oldest that does not loop ends.
    int Play(std::shared_ptr<const AudioClip> clip, bool loop, float volume, bool playsWhileMuted);
    void SetVolume(int voice, float volume);
    void Stop(int voice);
    void SetPaused(bool value);
    void SetMuted(bool value); // voices go on, and those that play while muted are heard

private:
    using Samples = std::vector<std::int16_t>; // left and right in turn; none for a damaged file
    struct Decoded {
        std::shared_ptr<const AudioClip> clip;
        std::shared_future<Samples> samples;
    };
    struct Voice {
        int number;
        bool loop, playsWhileMuted;
        float volume; // moves to the target within one buffer
        float target;
        std::shared_future<Samples> samples;
        std::size_t position = 0; // in the samples
        bool isStopping = false, isOver = false;
    };

    AudioDevice();
    std::shared_future<Samples> Decode(std::shared_ptr<const AudioClip> clip);
    Voice* Find(int voice);
    static void End(Voice& voice);
    void Mix(std::int16_t* out, std::size_t count); // on the thread of the device
    void Add(Voice& voice);
    void Fade(float& loudness, bool isSilent); // the sum so far, within this buffer

    std::vector<Decoded> _decoded; // the latest last
    int _lastNumber = 0;

    std::mutex _mutex;          // guards all that follows
    std::vector<Voice> _voices; // the oldest first
    std::vector<float> _sum;
    bool _isPaused = false, _isMuted = false;
    float _unmuted = 1, _unpaused = 1; // loudness of what can be muted, and of everything
};

} // namespace engine
