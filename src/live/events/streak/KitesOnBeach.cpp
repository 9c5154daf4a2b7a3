/*
 * Moves the kites between sand and air. inject sets the heights from before the last level, and
 * after a short wait onFrame brings each kite towards the present streak. Place, cord and sound
 * all follow from the height.
 */
#include "live/events/streak/KitesOnBeach.h"

#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(KitesOnBeach::Kite) {
    d.field("kite", &Kite::kite);
    d.field("line", &Kite::line);
    d.field("peg", &Kite::peg);
    d.field("asleep", &Kite::asleep);
}
DESCRIBE(KitesOnBeach) {
    d.base<Scriptlet>();
    d.field("kites", &KitesOnBeach::kites);
}

// First as before the last level.
void KitesOnBeach::inject(Ref<BaseSinglePlayerEvent> event) {
    event_ = event.as<StreakEvent>();
    // After a third win in a row animTempProgress is 2 and the streak 3: two kites are up already,
    // and the third rises.
    int before = event_->levelStatusParameter ? event_->animTempProgress : event_->streak();
    // Cleared, so that the change is shown once.
    event_->levelStatusParameter = 0;
    for (int i = 0; i < int(kites.size()); ++i) {
        // The kite's place in the scene is the one in the air, so it must be read before onFrame
        // moves the kite.
        places_.push_back(kites[size_t(i)].kite->localPosition());
        height_.push_back(i < before ? 1.f : 0.f);
    }
    constexpr double look = 1.5; // the island has just come
    wait_ = look;
    onFrame(); // this one is drawn already
}

void KitesOnBeach::onFrame() {
    if (!event_) return;
    node()->setLocalScale(event_->isFinished() ? Vec3() : Vec3(1, 1, 1));
    wait_ -= Time::delta();
    constexpr float rising = 1.6f, linesLength = 2, tied = 0.28f; // the cord leaves the peg above its foot
    for (size_t i = 0; i < kites.size(); ++i) {
        auto& one = kites[i];
        float wanted = int(i) < event_->streak() ? 1.f : 0.f;
        if (wait_ <= 0 && height_[i] != wanted) {
            // The clamp below ends at exactly 0 or 1, so this holds only as a move begins, and the
            // sound plays once.
            if (height_[i] == 1 - wanted)
                AudioManager::instance()->soundController().play(wanted > 0 ? "kite_rises" : "kite_falls");
            float step = float(Time::delta()) / rising;
            height_[i] = std::clamp(height_[i] + (wanted > 0 ? step : -step), 0.f, 1.f);
        }
        bool flies = height_[i] > 0;
        one.kite->setActive(flies);
        one.line->setActive(flies);
        one.peg->setActive(flies);
        one.asleep->setActive(!flies);
        if (!flies) continue;
        // Slow at both ends: a height of 0.25 gives about 0.16, and 0.5 gives 0.5.
        float up = height_[i] * height_[i] * (3 - 2 * height_[i]);
        float wind = float(Time::now()) * 1.3f + float(i) * 2;
        Vec3 foot = one.peg->localPosition() + Vec3(0, tied, 0);
        Vec3 place =
            foot + (places_[i] - foot) * up + Vec3(std::sin(wind) * 0.09f, std::sin(wind * 1.7f) * 0.06f, 0);
        Vec3 way = place - foot;
        one.kite->setLocalPosition(place);
        one.kite->setLocalEuler({0, 0, std::sin(wind * 1.2f) * 5});
        one.line->setLocalPosition((foot + place) * 0.5f);
        // The cord is 2 long unscaled and lies around its middle: for a distance of 3 it is
        // stretched by 1.5.
        one.line->setLocalScale({1, std::hypot(way.x, way.y) / linesLength, 1});
        // 0 when the kite is straight above; one up and one to the right gives -45 degrees.
        one.line->setLocalEuler({0, 0, toDegrees(std::atan2(-way.x, way.y))});
    }
}

}
