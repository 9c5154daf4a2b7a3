// Nobody has to wait for those of this game.
#pragma once

#include "lobby/ports/ILobbyAnimationController.h"

namespace game {

class RuxaLobbyAnimationController : public Scriptlet, public virtual ILobbyAnimationController {
public:
    void runAnimatableAnimation(Ref<IAnimatableBehaviour> animation, const std::string& name) override;
    // False even right after runAnimatableAnimation has started something.
    bool isAnimationRunned() const override { return false; }
    void startAnimation(const std::string& name = {}) override; // only tells its end
    // The stored callback stays and still waits for the next startAnimation.
    void stopAnimation(const std::string&) override {}
    // There is one place for all names: a later callback replaces an earlier one that was not
    // called yet.
    void addAnimationCallback(Action<> callback, const std::string&) override { cbc_ = std::move(callback); }

    void onCreate() override;
    static void describe(Describe<RuxaLobbyAnimationController>&);

private:
    Action<> cbc_;
};

}
