#include "engine/draw/Particles.h"

#include "engine/base/Maths.h"
#include "engine/draw/Brush.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Particles) {
    d.base<Renderer>();
    d.field("sprite", &Particles::sprite);
    d.field("duration", &Particles::duration);
    d.field("loop", &Particles::loop);
    d.field("playOnEnable", &Particles::playOnEnable);
    d.field("follows", &Particles::follows);
    d.field("realTime", &Particles::realTime);
    d.field("burst", &Particles::burst);
    d.field("rate", &Particles::rate);
    d.field("lifetime", &Particles::lifetime);
    d.field("speed", &Particles::speed);
    d.field("direction", &Particles::direction);
    d.field("gravity", &Particles::gravity);
    d.field("radius", &Particles::radius);
    d.field("size", &Particles::size);
    d.field("angle", &Particles::angle);
    d.field("spin", &Particles::spin);
    d.field("colour", &Particles::colour);
    d.field("lastColour", &Particles::lastColour);
    d.field("growth", &Particles::growth);
}

template<class Job> void Particles::forAll(const Job& job) {
    for (auto& emitter : node()->allInChildren<Particles>(Inactive::Include)) job(*emitter);
}

void Particles::start() {
    time_ = owed_ = 0;
    isPlaying_ = true;
    for (int i = 0; i < burst; i++) emit(clock_);
}

void Particles::play() { forAll(std::mem_fn(&Particles::start)); }

void Particles::stop() {
    forAll([](Particles& emitter) { emitter.isPlaying_ = false; });
}

void Particles::clear() {
    forAll([](Particles& emitter) { emitter.living_.clear(); });
}

void Particles::advance(double seconds) {
    forAll([&](Particles& emitter) { emitter.advanceOne(seconds); });
}

// Each emitter starts itself, so that those switched on together don't start one another again.
void Particles::onEnable() {
    living_.clear();
    isPlaying_ = false;
    if (playOnEnable) start();
}

void Particles::advanceAll() {
    size_t type = Type::of<Particles>().index();
    auto& components = World::current().components();
    if (type >= components.size()) return;
    for (Scriptlet* part : components[type]) {
        auto& emitter = static_cast<Particles&>(*part);
        double seconds = emitter.realTime ? Time::unscaledDelta() : Time::delta();
        if (seconds > 0 && emitter.isActive()) emitter.advanceOne(seconds);
    }
}

void Particles::advanceOne(double seconds) {
    double end = clock_ + seconds;
    while (isPlaying_ && clock_ < end) {
        double step = std::min(end - clock_, std::max(duration - time_, 0.0));
        owed_ += step * rate;
        for (; owed_ >= 1; owed_--) emit(clock_ + step - (owed_ - 1) / rate);
        clock_ += step;
        time_ += step;
        if (time_ < duration) break;
        isPlaying_ = loop && duration > 0;
        if (!isPlaying_) break;
        time_ = 0;
        for (int i = 0; i < burst; i++) emit(clock_);
    }
    clock_ = end;
    std::erase_if(living_, [end](const Particle& p) { return end - p.born >= p.life; });
}

void Particles::emit(double born) {
    auto between = [](Vec2 ends) { return chance.range(ends.x, ends.y); };
    auto way = [](float degrees) { return Vec2(std::cos(toRadians(degrees)), std::sin(toRadians(degrees))); };
    Particle particle{.born = born,
                      .life = between(lifetime),
                      .size = between(size),
                      .angle = between(angle),
                      .spin = between(spin),
                      .start = way(between({0, 360})) * radius * std::sqrt(chance.value()),
                      .speed = way(between(direction)) * between(speed),
                      .place = node()->world()};
    living_.push_back(particle);
}

Affine Particles::placeOf(const Particle& particle) const {
    float age = float(clock_ - particle.born);
    float size = particle.size * (growth.keys().empty() ? 1 : growth(age / particle.life));
    Vec2 place = particle.start + (particle.speed + gravity * (age / 2)) * age;
    return (follows ? node()->world() : particle.place) *
           Affine::make(place, Quat::about({0, 0, 1}, particle.angle + particle.spin * age), {size, size, 1});
}

Bounds Particles::bounds() const {
    Bounds bounds;
    if (!sprite) return bounds;
    Rect area = sprite->bounds();
    for (const Particle& particle : living_) {
        Affine place = placeOf(particle);
        for (Vec2 corner : {area.min(), area.max(), Vec2(area.x, area.max().y), Vec2(area.max().x, area.y)})
            bounds.add(place.point(corner));
    }
    return bounds;
}

void Particles::draw(Brush& brush) {
    if (!sprite || !sprite->texture) return;
    brush.use(sharedMaterial());
    for (const Particle& particle : living_) {
        float age = float(clock_ - particle.born) / particle.life;
        brush.draw(*sprite->texture, sprite->rect, placeOf(particle), sprite->bounds(),
                   colour * lerp(Colour(), lastColour, age));
    }
}

}
