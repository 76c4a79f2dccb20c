#include "engine/audio/Audio.h"

#include "engine/audio/AudioDevice.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"

namespace engine {
namespace {

constexpr const char* kIndexPath = "Audio/index.json";

// The length of every clip by its path: { "Audio/Sound/Click": 0.07, ... }. So no file is opened to know
// when a sound ends.
struct AudioIndex {
    static std::shared_ptr<const AudioIndex>
    Parse(const std::string& path, const std::string& text, Content& content) {
        auto index = std::make_shared<AudioIndex>();
        try {
            for (const auto& [clip, seconds] : Json::parse(text).get<std::map<std::string, double>>())
                index->clips[clip] = {seconds};
        } catch (const std::exception& error) {
            content.Report(path + ": " + error.what());
        }
        return index;
    }

    std::map<std::string, AudioClip> clips;
};

} // namespace

Audio::Audio() = default;
Audio::~Audio() = default;

void Audio::OpenDevice() {
    _device = AudioDevice::Open();
}

const AudioClip* Audio::Find(const std::string& clip) const {
    const auto index = World::Current().content.Load<AudioIndex>(kIndexPath);
    if (!index)
        return nullptr;
    const auto found = index->clips.find(clip);
    return found == index->clips.end() ? nullptr : &found->second;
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

double Audio::Time() const {
    return (_pausedAt >= 0 ? _pausedAt : World::Current().clock.RealTime()) - _pausedSeconds;
}

int Audio::StartVoice(const std::string& clip, bool loop, float volume) {
    if (!_device)
        return 0;
    const auto file = World::Current().content.Load<AudioFile>(clip + ".ogg");
    return file ? _device->Play(file, loop, volume) : 0;
}

void Audio::SetVolume(int voice, float volume) {
    if (voice)
        _device->SetVolume(voice, volume);
}

void Audio::StopVoice(int voice) {
    if (voice)
        _device->Stop(voice);
}

void Audio::ReportMissing(const std::string& clip) {
    if (_missing.insert(clip).second)
        World::Current().content.Report(clip + ": there is no such sound");
}

} // namespace engine
