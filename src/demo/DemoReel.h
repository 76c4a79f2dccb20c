#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class AudioSource;
class Image;
} // namespace engine

// A strip of symbols that turns behind a window. It has one picture more than the window has rows above and
// below, and they are dealt out anew as the strip passes.
class DemoReel : public engine::Component {
    COMPONENT(DemoReel, engine::Component)
public:
    void OnCreate() override;

    // Turns for that long, then lands with the stop in the middle row.
    engine::Step Roll(int stop, float seconds);
    int StopCount() const { return static_cast<int>(_strip.size()); }

    // Rows count from the middle one, upwards.
    const std::string& Symbol(int row) const;
    void Dim();          // all symbols
    void Light(int row); // one of them, which has won
    void EndLights();

private:
    void SetOffset(float value);
    engine::Step Jump(engine::Ref<engine::Node> cell);

    std::string _sheet, _column;                    // where the strip is written, from its top
    std::string _pictures;                          // the folder of its symbols
    std::vector<engine::Ref<engine::Image>> _cells; // from the bottom; the window shows all but the ends
    std::vector<engine::Ref<engine::Node>> _lights; // behind the visible cells
    engine::Ref<engine::AudioSource> _stopSound;
    float _rowHeight = 208;

    std::vector<std::string> _strip; // from the bottom
    float _offset = 0;               // the place on the strip that is in the middle row
    bool _isBlurred = false;
};
