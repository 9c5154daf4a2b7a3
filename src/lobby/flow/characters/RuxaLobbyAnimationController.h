#pragma once

#include "core/game.h"
#include "ui/view/AnimatableBehaviour.h"

namespace game {

// Plays the animations of the lobby for which everything else waits.
class ILobbyAnimationController : public virtual IAnimatableBehaviour {
public:
    virtual void runAnimatableAnimation(Ref<IAnimatableBehaviour> animation, const std::string& name) = 0;
};

// Nobody has to wait for those of this game.
class RuxaLobbyAnimationController : public Scriptlet, public virtual ILobbyAnimationController {
public:
    void runAnimatableAnimation(Ref<IAnimatableBehaviour> animation, const std::string& name) override;
    bool isAnimationRunned() const override { return false; }
    void startAnimation(const std::string& name = {}) override; // only tells its end
    void stopAnimation(const std::string&) override {}
    void addAnimationCallback(Action<> callback, const std::string&) override { cbc_ = std::move(callback); }

    void onCreate() override;
    static void describe(Describe<RuxaLobbyAnimationController>&);

private:
    Action<> cbc_;
};

}
