#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {

// Plays one clip at a time, a sound or music. Without a live node nothing plays, and what plays stops when
// the source is disabled, hidden or destroyed.
class AudioSource : public Component {
    COMPONENT(AudioSource, Component)
public:
    std::string clip;  // resource path without extension, such as "Audio/Sound/Click"
    bool loop = false; // like the clip, it counts from the next Play
    float volume = 1;  // 0 to 1, also while playing; sounds are usually at 0.5, music at 1
    bool playsOnEnable = false;
    bool playsWhileMuted = false; // heard when all else is muted

    void Play(); // from the beginning, also when it is playing already
    void Stop();

    bool IsPlaying() const;
    double Time() const; // in seconds from the beginning of the clip; 0 when nothing plays

    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override { Stop(); }
    void Check(std::vector<std::string>& problems) override;

private:
    double _start = 0;  // in the time of World::audio
    double _length = 0; // in seconds; 0 after a stop
    bool _isLooping = false;
    int _voice = 0; // of the device
};

} // namespace engine
