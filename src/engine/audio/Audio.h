#pragma once
#include <set>
#include <string>

namespace engine {

// A sound or a piece of music.
struct AudioClip {
    double seconds = 0;
};

// What can be heard, and the time of all that plays. That time comes from the world's clock, never from a
// device: a source plays and ends alike with a device, without one and in a test.
class Audio {
public:
    // By resource path without extension, such as "Audio/Sound/Click"; null if there is none. The clip is
    // there until the content changes.
    const AudioClip* Find(const std::string& clip) const;

    void SetPaused(bool value); // the whole game: what plays goes on later from where it is
    double Time() const;        // in seconds; stands still while paused

private:
    friend class AudioSource;

    void ReportMissing(const std::string& clip);

    std::set<std::string> _missing; // reported once each
    double _pausedAt = -1;          // real time; below 0 while not paused
    double _pausedSeconds = 0;      // all earlier pauses
};

} // namespace engine
