// Plays the animations of the lobby for which everything else waits. S::di finds it.
#pragma once

#include "ui/view/AnimatableBehaviour.h"

namespace game {

class ILobbyAnimationController : public virtual IAnimatableBehaviour {
public:
    virtual void runAnimatableAnimation(Ref<IAnimatableBehaviour> animation, const std::string& name) = 0;
};

}
