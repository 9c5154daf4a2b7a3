#include "goods/views/RewardFlight.h"

#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(RewardFlight) {
    d.base<Scriptlet>();
    d.field("counters", &RewardFlight::counters);
    d.field("bag", &RewardFlight::bag);
}

Ref<TrackingResourceView> RewardFlight::counterOf(const std::string& resource) const {
    auto counter = // the player may have left those of the lobby
        std::ranges::find_if(counters, [&](auto& one) { return one && one->resourceName == resource; });
    return counter == counters.end() ? nullptr : *counter;
}

void RewardFlight::send(const Ref<SceneNode>& picture, const std::string& resource, int amount) {
    int copies = resource == "gold" ? std::min(mostCoins, amount) : 1;
    for (int i = 0; i < copies; ++i) fly(instantiate(picture, node(), Keep::World), resource);
}

void RewardFlight::fly(const Ref<SceneNode>& thing, const std::string& resource) {
    double delay = interval * sent_++;
    auto counter = counterOf(resource);
    auto place = counter ? counter->icon : bag;
    // In a bow that leaves neither above nor below. The place may still move, and lies on a canvas behind this one.
    auto move = [place, thing, from = thing->position()](float share) {
        if (!place) return;
        Vec2 way = (place->position() - from).xy();
        float angle = share * std::numbers::pi_v<float> / 2;
        thing->setPosition(from +
                           Vec3(way.x * share, way.y * (way.y > 0 ? std::sin(angle) : 1 - std::cos(angle))));
    };
    float size = counter ? place->get<UiRect>()->size().x / thing->get<UiRect>()->size().x : 0.7f;
    Tween::value(thing, 0, 1, duration, {this, move}).delay(delay).ease(Ease::InOutSine).realTime();
    Tween::scale(thing, size, duration)
        .delay(delay)
        .ease(Ease::InQuad)
        .realTime()
        .onComplete({this, [=, this] { onLanded(thing, resource); }});
}

void RewardFlight::onLanded(const Ref<SceneNode>& thing, const std::string& resource) {
    destroy(thing);
    auto& sounds = AudioManager::instance()->soundController();
    if (resource == "gold")
        sounds.play("coin");
    else
        sounds.play("targetLanding");
    if (auto counter = counterOf(resource)) counter->unfreeze();
    if (++landed_ < sent_) return;
    constexpr double counting = 1.1; // of the counters, and a look at them
    Tween::alpha(node(), 0, 0.2).delay(counting).realTime().onComplete({this, [this] { destroy(node()); }});
}

// Popups that open later come to lie above their neighbours.
void RewardFlight::onFrame() {
    if (sent_) node()->toLast();
}

}
