// Plays a move of the skeleton below its node, once. The callback waits for a move that is played to its end.
#pragma once

#include "engine/motion/Skeletal.h"
#include "ui/view/AnimatableBehaviour.h"

namespace game {

class SpineAnimatableBehaviour : public AbstractAnimatableBehaviour {
public:
    void stopAnimation(const std::string& name = {}) override;
    void onDisable() override;
    static void describe(Describe<SpineAnimatableBehaviour>&);

protected:
    bool start(const std::string& name) override;

private:
    void onCompleted(const TrackEntry& entry);
    void leave();

    Ref<Skeletal> skeleton_;
    std::string animationName_;
};

}
