#include "lobby/scenarios/AbstractLobbyTutorial.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(AbstractLobbyTutorial) {
    d.base<Scriptlet>().implements<IBackButtonReceiver>();
    d.field("tutorialName", &AbstractLobbyTutorial::tutorialName);
    d.call("CompleteTutorial", &AbstractLobbyTutorial::completeTutorial);
}

Lockable& AbstractLobbyTutorial::running() {
    static Lockable running;
    return running;
}

void AbstractLobbyTutorial::showTutorial(Action<Ref<AbstractLobbyTutorial>> callback) {
    callback_ = std::move(callback);
    mark_ = running().lock();
    if (isActive()) onEnable();
    startTutorial();
}

// A press before it is seen would take it off the list of those that get them.
void AbstractLobbyTutorial::onEnable() {
    auto backButton = D::i<IBackButtonReceiversRegistrator>();
    if (mark_ && backButton) backButton->registerReceiver(this);
}

void AbstractLobbyTutorial::completeTutorial() {
    if (!mark_) return;
    markTutorialAsCompleted(true);
    mark_.release();
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->unregisterReceiver(this);
    if (auto callback = std::exchange(callback_, {}))
        callback(this);
    else
        destroy(node());
}

bool AbstractLobbyTutorial::backButtonReceive() {
    bool isRunning = bool(mark_);
    completeTutorial();
    return isRunning;
}

void AbstractLobbyTutorial::onDestroy() { mark_.release(); }

}
