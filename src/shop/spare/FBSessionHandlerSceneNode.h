// Shows a node to who is logged in, or to who isn't.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class FBSessionHandlerSceneNode : public Scriptlet {
public:
    enum class FbSessionStateType {
        fakeSessionState,  // as it was when the game was left
        sessionState,      // in the network
        basisSessionState, // on the game's own server
    };
    FbSessionStateType fbSessionStateType{};
    bool isEnableOnLogin = true;
    Ref<SceneNode> targetSceneNode;

    void onCreate() override { targetSceneNode->setActive(isLoggedIn() == isEnableOnLogin); }
    static void describe(Describe<FBSessionHandlerSceneNode>&);

private:
    bool isLoggedIn() const;
};

}
