// The player's figure on a map: a boot that hops and leaves prints, a boat that is rowed.
#pragma once

#include "core/game.h"
#include "engine/motion/Tween.h"

namespace game {

class MapTraveller : public Scriptlet {
public:
    float speed = 150;                   // units a second
    float hopHeight = 0, hopLength = 50; // 0: it glides
    Ref<SceneNode> body;                 // looks to the right
    Ref<SceneNode> shadow, oars, wake;   // each may be missing
    Ref<SceneNode> print;                // copied along the way, likewise
    std::string sound;                   // of a hop, or of a stroke of the oars

    void stand(Vec2 point);
    void leavePrints(Vec2 from, Vec2 to); // it came that way before
    Steplet go(Vec2 from, Vec2 to);       // from point to point

    void onFrame() override;
    static void describe(Describe<MapTraveller>&);

private:
    void leavePrint(Vec2 from, Vec2 to, float share);
    void place(Vec2 ground, float height);

    double strokes_ = 0; // of the oars, in seconds
    bool isGoing_ = false;
};

}
