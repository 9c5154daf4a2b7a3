// Where a person of the island sits, or will once they sit down. Getting up they are back where they stood.
#pragma once

#include "engine/motion/Tween.h"
#include "lobby/objects/IsoSpots.h"

namespace game {

class IsoAlive;

class IsoAliveSeat {
public:
    explicit IsoAliveSeat(IsoAlive& person) : person_(person) {}

    void reserve(const IsoSpots::Spot& spot) { spot_ = spot; }
    const std::optional<IsoSpots::Spot>& spot() const { return spot_; }
    const std::optional<Vec2>& stoodAt() const { return stoodAt_; } // nothing as long as they don't sit

    void take(bool atOnce); // if one is reserved
    void leave(bool atOnce);

private:
    void slideTo(Vec3 iso, double seconds);

    IsoAlive& person_;
    std::optional<IsoSpots::Spot> spot_;
    std::optional<Vec2> stoodAt_;
    Tween slide_;
};

}
