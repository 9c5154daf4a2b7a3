// Shows at first how full it was before the last won level, and then how it rises. What was seen once doesn't come again.
#pragma once

#include "live/events/bar/Blender.h"

namespace game {

class AnimatableBlender : public Blender {
public:
    Ref<SceneNode> blades, lid; // turn and rattle meanwhile

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void animate(double duration, Action<> onEnd = {}); // by one level; nothing when all is seen
    void setBouncing();                                 // the gift that has just been reached
    void stopBouncing(int progress);                    // it is taken
    Ref<SceneNode> getGiftTransform(int level) const;   // absent: there is none
    Vec3 getFlyTarget() const { return node()->localPosition(); }

    static void describe(Describe<AnimatableBlender>&);

protected:
    int firstProgress() const override { return startLevelsPassed_; }

private:
    Steplet rise();

    int startLevelsPassed_ = 0; // what is seen
};

}
