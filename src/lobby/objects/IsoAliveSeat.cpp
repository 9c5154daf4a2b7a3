#include "lobby/objects/IsoAliveSeat.h"

#include "lobby/objects/IsoAlive.h"

namespace game {

// The slide goes along with the move of the body. Nearer to the viewer and higher is the same point of the picture: so they
// are drawn over what they sit on.
void IsoAliveSeat::take(bool atOnce) {
    constexpr float overThings = 1;
    constexpr double sittingDown = 0.4; // seconds
    auto iso = person_.isoObject();
    if (!spot_ || stoodAt_ || !iso) return;
    float lift = spot_->isBehind ? 0 : overThings;
    Vec2 place = spot_->place - Vec2(0.5f + lift, 0.5f + lift);
    stoodAt_ = iso->position().xy();
    person_.driver_->setHeading(spot_->looks);
    slideTo(Vec3(place, lift + spot_->height), atOnce ? 0 : sittingDown);
}

void IsoAliveSeat::leave(bool atOnce) {
    constexpr double gettingUp = 0.3; // seconds
    spot_.reset();
    if (!stoodAt_) return;
    Vec2 place = *std::exchange(stoodAt_, {});
    if (!atOnce)
        person_.driver_->plan(FieldTiles::tileAt(place),
                              person_.heading()); // nobody else goes there meanwhile
    slideTo(Vec3(place, 0), atOnce ? 0 : gettingUp);
}

void IsoAliveSeat::slideTo(Vec3 iso, double seconds) {
    slide_.cancel();
    auto object = person_.isoObject();
    if (seconds <= 0) return object->setPosition(iso);
    Vec3 from = object->position(), way = iso - from;
    slide_ = Tween::value(
        person_.node(), 0, 1, seconds,
        {&person_, [=](float share) { object->setPosition(share < 1 ? from + way * share : iso); }});
}

}
