#include "live/events/episodes/EpisodeView.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(EpisodeView) {
    d.base<Scriptlet>();
    d.field("lights", &EpisodeView::lights);
    d.field("smokes", &EpisodeView::smokes);
    d.field("body", &EpisodeView::body);
    d.field("filling", &EpisodeView::filling);
    d.field("rays", &EpisodeView::rays);
    d.field("lightSound", &EpisodeView::lightSound);
    d.field("outSound", &EpisodeView::outSound);
    d.field("fullSound", &EpisodeView::fullSound);
}

void EpisodeView::show(int state, bool isPlayed) {
    state_ = state;
    for (size_t i = 0; i < lights.size(); ++i) lights[i]->setActive(int(i) < state);
    for (auto& smoke : smokes) smoke->setActive(false);
    if (filling) {
        Tween::cancelAll(filling);
        filling->setLocalScale({1, 1, 1});
        filling->setActive(state == full());
    }
    if (rays) rays->setActive(isPlayed);
    constexpr float larger = 1.08f;
    Tween::cancelAll(body);
    body->setLocalScale(Vec3(1, 1, 1) * (isPlayed ? larger : 1));
}

void EpisodeView::onFrame() {
    if (rays) rays->setLocalEuler({0, 0, float(Time::unscaled()) * -10});
}

Steplet EpisodeView::change(int state) {
    constexpr double between = 0.15, look = 0.4;
    if (state < state_) {
        AudioManager::instance()->soundController().play(outSound);
        for (int light = std::min(state_, int(lights.size())); light-- > state;) {
            putOut(size_t(light));
            co_yield RealSeconds{between};
        }
        co_yield RealSeconds{0.8};
    }
    for (int light = state_; light < std::min(state, int(lights.size())); ++light) {
        auto& lamp = lights[size_t(light)];
        AudioManager::instance()->soundController().play(lightSound);
        lamp->setActive(true);
        Tween::scale(lamp, 1, 0.2).from(1.6f).ease(Ease::OutQuad).realTime();
        co_yield RealSeconds{look};
    }
    if (state == full() && state_ < state) co_yield fill();
    state_ = state;
}

void EpisodeView::putOut(size_t light) {
    lights[light]->setActive(false);
    if (smokes.empty()) return;
    auto& smoke = smokes[std::min(light, smokes.size() - 1)];
    smoke->setActive(true);
    constexpr double rising = 0.8;
    Vec3 place = smoke->localPosition();
    Tween::alpha(smoke, 0, rising).from(1).ease(Ease::InQuad).realTime();
    Tween::moveLocalY(smoke, place.y + 26, rising).realTime().onComplete([smoke, place] {
        smoke->setLocalPosition(place);
        smoke->setActive(false);
    });
}

Steplet EpisodeView::fill() {
    constexpr double jump = 0.16, growing = 0.35;
    AudioManager::instance()->soundController().play(fullSound);
    Tween::moveLocalY(body, body->localPosition().y + 20, jump).ease(Ease::OutQuad).pingPong(1).realTime();
    if (filling) {
        filling->setActive(true);
        Tween::scale(filling, 1, growing).from(0.2f).delay(jump).ease(Ease::OutBack).realTime();
    }
    co_yield RealSeconds{jump * 2 + growing};
}

}
