// Lets rewards fly from where they are seen to where they are counted: each to the FlyingRewardDestination of its name, one
// after the other. Counters that were frozen count as something lands. What has no destination in this scene fades on the
// spot. It lives until it is over; the flying nodes end with it.
//
//   auto flight = FlyingRewardAnimation::create(rewards);
//   flight->animationCompleted.add({this, &Chest::close});
//   flight->play();
//
// What flies has been paid before: see Claims.
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Vec3.h"
#include "engine/scene/SceneNode.h"
#include "goods/views/FlyingRewardDescriptionComponent.h"

namespace game {

struct FlightPath {
    std::vector<Vec3> points = {};      // in the world; four of them replace the bow
    Ref<SceneNode> destination = {};    // in place of the registered one
    float flyTime = 0;                  // seconds; 0: as its preset says
    bool useOriginalDestination = true; // false: it ends at the fourth point
};

class FlyingRewardAnimation : public std::enable_shared_from_this<FlyingRewardAnimation> {
public:
    using Targets = std::vector<Ref<FlyingRewardDescriptionComponent>>;

    // The fake popup keeps the player's fingers off the screen meanwhile.
    static std::shared_ptr<FlyingRewardAnimation> create(Targets targets, bool useFakePopup = false,
                                                         bool ignoreTimeScale = true);

    Event<> animationCompleted; // once for each play()
    void play(FlightPath path = {});
    bool isActive() const { return isActive_; }

private:
    FlyingRewardAnimation() = default;

    Targets targets_;
    bool useFakePopup_ = false, ignoreTimeScale_ = true, isActive_ = false;
};

}
