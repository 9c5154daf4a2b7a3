// The stars that a task takes fly from their counter to the thing that they are for.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

class PaidStars : public Scriptlet {
public:
    Ref<SceneNode> star; // copied
    Ref<TrackingResourceView> counter;

    void fly(int count, Vec3 place, const Action<>& onLanded); // called once, with the last one

    void onCreate() override;
    static void describe(Describe<PaidStars>&);

private:
    static constexpr double flightTime = 0.6, interval = 0.15; // seconds
};

}
