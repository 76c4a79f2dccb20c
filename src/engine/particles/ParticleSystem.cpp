#include "engine/particles/ParticleSystem.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Atlas.h"
#include "engine/view/Painter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

COMPONENT_TYPE(
    ParticleSystem,
    FIELD(sprites),
    FIELD(rate),
    FIELD(bursts),
    FIELD(duration),
    FIELD(loop),
    FIELD(playsOnEnable),
    FIELD(shape),
    FIELD(radius),
    FIELD(inWorld),
    FIELD(life),
    FIELD(direction),
    FIELD(speed),
    FIELD(size),
    FIELD(rotation),
    FIELD(spin),
    FIELD(startColor),
    FIELD(sizeOverLife),
    FIELD(colorOverLife),
    FIELD(gravity),
    FIELD(drag),
    OPERATION(Play),
    OPERATION(Stop),
    OPERATION(Clear))

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

Vec2 Turned(float degrees) {
    return {std::cos(degrees * kRadians), std::sin(degrees * kRadians)};
}

Matrix Inverse(const Matrix& matrix) {
    return {
        matrix.ApplyInverse(matrix.origin + Vec2{1, 0}),
        matrix.ApplyInverse(matrix.origin + Vec2{0, 1}),
        matrix.ApplyInverse({0, 0})};
}

} // namespace

void ParticleSystem::Play() {
    _cycle = _emitted = _time;
    _owed = 0;
    _burst = 0;
    _isPlaying = _isEmitting = true;
}

void ParticleSystem::OnCreate() {
    // Neighbours that start together differ, and so do those that come later.
    const std::string seed = GetNode().Name() + std::to_string(World::Current().clock.Frame()) +
        std::to_string(GetNode().WorldPosition().x);
    _random = static_cast<std::uint32_t>(std::hash<std::string>()(seed));
}

void ParticleSystem::OnEnable() {
    if (playsOnEnable)
        Play();
}

void ParticleSystem::OnDisable() {
    Clear();
    _isPlaying = _isEmitting = false;
}

void ParticleSystem::OnFrame() {
    if (!_isPlaying)
        return;
    _time += World::Current().clock.Delta();
    Emit();
    std::erase_if(
        _particles, [this](const Particle& particle) { return _time >= particle.born + particle.life; });
    if (!_isEmitting && _particles.empty()) {
        _isPlaying = false;
        onEnd.Raise();
    }
}

// In the order of time, so that chance falls the same way in long and in short frames.
void ParticleSystem::Emit() {
    while (_isEmitting) {
        const bool isBurst = _burst < bursts.size();
        const double next = _cycle + (isBurst ? std::min(bursts[_burst].x, duration) : duration);
        const double now = std::min(_time, next);
        _owed += (now - _emitted) * rate;
        _emitted = now;
        for (; _owed >= 1; --_owed)
            Add(now - (_owed - 1) / rate);
        if (_time < next)
            return;

        if (isBurst) {
            for (int i = 0; i < static_cast<int>(bursts[_burst].y); ++i)
                Add(next);
            ++_burst;
        } else {
            _isEmitting = loop && duration > 0;
            _cycle = next;
            _burst = 0;
        }
    }
}

void ParticleSystem::Add(double born) {
    const Vec2 way = Turned(RandomIn(direction));
    Vec2 position = way * (radius * std::sqrt(RandomShare())); // the root spreads them evenly
    if (shape == EmitterShape::Box) {
        const Rect rect = GetNode().LocalRect();
        position = rect.min + rect.Size() * Vec2{RandomShare(), RandomShare()};
    }
    Particle particle{
        born,
        RandomIn(life),
        position,
        way * RandomIn(speed),
        RandomIn(size),
        RandomIn(rotation),
        RandomIn(spin),
        startColor.At(RandomShare()),
        Random()};
    if (inWorld) {
        const Matrix& place = GetNode().ToWorld();
        particle.position = place.Apply(particle.position);
        particle.velocity = place.Apply(particle.velocity) - place.origin;
        particle.size *= std::hypot(place.x.x, place.x.y);
    }
    if (born + particle.life > _time) // or a long frame would keep many that nobody sees
        _particles.push_back(particle);
}

std::uint32_t ParticleSystem::Random() {
    // Counts on and scatters the bits of the count, so that draws that follow each other have nothing in
    // common.
    _random += 0x9E3779B9;
    std::uint32_t bits = (_random ^ _random >> 16) * 0x85EBCA6B;
    bits = (bits ^ bits >> 13) * 0xC2B2AE35;
    return bits ^ bits >> 16;
}

float ParticleSystem::RandomShare() {
    return static_cast<float>(Random() >> 8) * 0x1p-24f;
}

float ParticleSystem::RandomIn(Vec2 range) {
    return range.x + (range.y - range.x) * RandomShare();
}

// Where a particle is follows from its birth, so a run without a screen never works it out.
void ParticleSystem::Draw(Painter& painter) {
    Atlas& atlas = World::Current().atlas;
    std::vector<SpriteHandle> pictures;
    for (const std::string& name : sprites) {
        if (const SpriteHandle found = atlas.Find(name))
            pictures.push_back(found);
    }
    if (pictures.empty())
        pictures.push_back(atlas.White());

    const Matrix toNode = inWorld ? Inverse(GetNode().ToWorld()) : Matrix();
    const Vec2 fall{0, -gravity};
    for (const Particle& particle : _particles) {
        const float age = static_cast<float>(_time - particle.born);
        const float share = age / particle.life;
        const Color tint = particle.color * colorOverLife.At(share) * color;
        if (tint.a == 0)
            continue;
        Vec2 centre = particle.position;
        if (drag > 0) {
            const float slowed = (1 - std::exp(-drag * age)) / drag; // seconds it would have flown freely
            centre = centre + particle.velocity * slowed + fall * ((age - slowed) / drag);
        } else {
            centre = centre + particle.velocity * age + fall * (age * age / 2);
        }
        const Sprite& picture = *pictures[particle.sprite % pictures.size()];
        const float half = particle.size * sizeOverLife.At(share) / 2;
        const Vec2 across = Turned(particle.rotation + particle.spin * age) * half;
        const Vec2 up = Vec2{-across.y, across.x} * (picture.size.y / picture.size.x);
        const Rect& uv = picture.uv;
        painter.Quad(
            {{{toNode.Apply(centre - across + up), tint, uv.min},
              {toNode.Apply(centre + across + up), tint, {uv.max.x, uv.min.y}},
              {toNode.Apply(centre + across - up), tint, uv.max},
              {toNode.Apply(centre - across - up), tint, {uv.min.x, uv.max.y}}}},
            picture.page);
    }
}

void ParticleSystem::Check(std::vector<std::string>& problems) {
    Graphic::Check(problems);
    for (std::size_t i = 0; i < bursts.size(); ++i) {
        if (bursts[i].x > duration || (i > 0 && bursts[i].x < bursts[i - 1].x))
            problems.emplace_back("the bursts must be in the order of their times and within the duration");
    }
}

} // namespace engine
