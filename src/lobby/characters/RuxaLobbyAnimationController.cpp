/*
 * Registers itself as the scene's lobby animation controller, and answers a start by name with the
 * stored callback alone.
 */
#include "lobby/characters/RuxaLobbyAnimationController.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(RuxaLobbyAnimationController) { d.base<Scriptlet>().implements<ILobbyAnimationController>(); }

void RuxaLobbyAnimationController::onCreate() {
    SceneComponentProvider::registerComponent<ILobbyAnimationController>(
        Ref<ILobbyAnimationController>(this, *this));
}

void RuxaLobbyAnimationController::runAnimatableAnimation(Ref<IAnimatableBehaviour> animation,
                                                          const std::string&) {
    if (animation) animation->startAnimation();
}

// The callback is taken out before it runs, so a new one that it stores meanwhile isn't lost.
void RuxaLobbyAnimationController::startAnimation(const std::string&) { std::exchange(cbc_, {})(); }

}
