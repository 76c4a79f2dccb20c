#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/view/Graphic.h"

#include <string>
#include <vector>

namespace engine {

ENUM(EmitterShape, Circle, Box)

// Many small pictures that fly, change and fade. A pair is a range in which each particle has a value of
// its own; templates write one number where both are the same. Fields may change at any time: those of
// the start count for new particles.
//
// Runs on the game clock with chance of its own, so a headless run takes the same time and looks the same
// each time, and no draw of the game is moved.
class ParticleSystem : public Graphic {
    COMPONENT(ParticleSystem, Graphic)
public:
    ParticleSystem() { touchable = false; }

    std::vector<std::string> sprites; // each particle has one of them; none means plain squares

    // When particles start.
    float rate = 0;           // a second
    std::vector<Vec2> bursts; // second and number, by time
    float duration = 1;       // seconds; without "loop" nothing starts after them
    bool loop = false;        // then the bursts come again after each duration
    bool playsOnEnable = true;

    // Where: within a radius around the node (0: from one point), or in the node's rectangle (a line if
    // it is flat).
    EmitterShape shape = EmitterShape::Circle;
    float radius = 0;
    bool inWorld = false; // particles stay behind when the node moves on

    // With what.
    Vec2 life{1, 1};        // seconds
    Vec2 direction{0, 360}; // degrees, 0 to the right and 90 upwards; in a circle also the side of the start
    Vec2 speed{100, 100};   // units a second
    Vec2 size{32, 32};      // width; the height follows the picture
    Vec2 rotation;          // degrees
    Vec2 spin;              // degrees a second
    Gradient startColor;    // each particle has one of its colours

    // What becomes of them. "color" tints all.
    Curve sizeOverLife = Curve({{0, 1}});
    Gradient colorOverLife;
    float gravity = 0; // units a second, each second, downwards
    float drag = 0;    // the share of its speed that a particle loses in the first moment, a second

    // The last particle is gone and no more will come. Hiding the node tells nobody.
    Event<> onEnd;

    void Play();                         // from the start; particles that still fly go on
    void Stop() { _isEmitting = false; } // starts no more
    void Clear() { _particles.clear(); } // takes away those that fly
    bool IsPlaying() const { return _isPlaying; }

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;
    std::vector<std::string> Pictures() const override { return sprites; }
    void Check(std::vector<std::string>& problems) override;

private:
    struct Particle {
        double born;
        float life;
        Vec2 position, velocity; // at birth
        float size, rotation, spin;
        Color color;
        std::uint32_t sprite; // chance; the draw takes it modulo the number of sprites
    };
    void Emit();
    void Add(double born);
    std::uint32_t Random();
    float RandomShare();
    float RandomIn(Vec2 range);

    std::vector<Particle> _particles;
    double _time = 0;
    double _cycle = 0;   // when the present duration began
    double _emitted = 0; // until when the rate has been served
    double _owed = 0;    // the part of a particle that it left over
    std::size_t _burst = 0;
    bool _isPlaying = false, _isEmitting = false;
    std::uint32_t _random = 0;
};

} // namespace engine
