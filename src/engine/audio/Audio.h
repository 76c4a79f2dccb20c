#pragma once
#include "engine/core/Object.h"

#include <memory>
#include <string>

namespace engine {

class AudioDevice;
class Content;

// A sound or a piece of music: an Ogg Vorbis file.
struct AudioClip {
    static constexpr const char* kExtension = ".ogg";
    static std::shared_ptr<const AudioClip>
    Parse(const std::string& path, const std::string& text, Content& content);

    std::string path, bytes;
    double seconds = 0;
};

// What can be heard, and the time of all that plays. That time comes from the world's clock, never from a
// device: a source plays and ends alike with a device, without one and in a test.
class Audio : public Object {
public:
    Audio();
    ~Audio() override;
    void OpenDevice(); // before the first scene; what played earlier stays silent

    // By resource path without extension, such as "Audio/Sound/Click"; null if there is none.
    std::shared_ptr<const AudioClip> Find(const std::string& clip) const;

    void SetPaused(bool value); // the world does it while the player is away
    void SetMuted(bool value);  // unheard, all goes on; except what a source plays while muted
    double Time() const;        // in seconds; stands still while paused

private:
    friend class AudioSource;

    // The voice is 0 without a device; the time of the source goes on all the same.
    int StartVoice(std::shared_ptr<const AudioClip> clip, bool loop, float volume, bool playsWhileMuted);
    void SetVolume(int voice, float volume);
    void StopVoice(int voice);

    std::unique_ptr<AudioDevice> _device;
    double _pausedAt = -1;     // real time; below 0 while not paused
    double _pausedSeconds = 0; // all earlier pauses
};

} // namespace engine
