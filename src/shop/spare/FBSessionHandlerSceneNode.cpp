/*
 * Decides whether the player counts as logged in, from the one source that fbSessionStateType
 * names. onCreate compares the answer with isEnableOnLogin and switches the target node by it. A
 * service that isn't there counts as logged out.
 */
#include "shop/spare/FBSessionHandlerSceneNode.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"

namespace game {

DESCRIBE_ENUM(FBSessionHandlerSceneNode::FbSessionStateType, fakeSessionState, sessionState,
              basisSessionState);
DESCRIBE(FBSessionHandlerSceneNode) {
    using H = FBSessionHandlerSceneNode;
    d.base<Scriptlet>();
    d.field("fbSessionStateType", &H::fbSessionStateType);
    d.field("isEnableOnLogin", &H::isEnableOnLogin);
    d.field("targetSceneNode", &H::targetSceneNode);
}

// With isEnableOnLogin false, a false answer here makes the two equal, and the node is shown.
bool FBSessionHandlerSceneNode::isLoggedIn() const {
    switch (fbSessionStateType) {
    case FbSessionStateType::fakeSessionState: {
        auto settings = D::i<GameSettings>();
        return settings && settings->fbFakeLogin();
    }
    case FbSessionStateType::sessionState: {
        auto network = D::i<ISocialNetworkService>();
        return network && network->isLogIn();
    }
    case FbSessionStateType::basisSessionState: {
        auto session = serverApi<IAuthorizationServerApi>();
        return session && session->currentSessionState() == SessionState::Opened;
    }
    }
    // Reached only if the field holds a value that is none of the three states.
    return false;
}

}
