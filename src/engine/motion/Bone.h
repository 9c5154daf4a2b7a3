// A joint of a skeleton: what is below its node turns about it. Of its pictures one at a time is drawn.
//
// Moves turn and shift it from how it stands by itself.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class Bone : public Scriptlet {
public:
    OrderedMap<std::string, Ref<Sprite>> looks; // an empty one shows nothing
    std::string shows;                          // one of these; anything else: the first
    int order = 0;                              // a higher one is drawn over a lower one
    bool hangs = false;                         // its picture stays upright, however the bone turns
    float angle = 0, x = 0, y = 0;

    Ref<Sprite> sprite() const;
    void place(); // brings its node there

    void onCreate() override;
    static void describe(Describe<Bone>&);

private:
    Vec3 joint_;
    Vec3 placed_;
};

}
