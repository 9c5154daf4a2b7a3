// One step of a lesson, mostly in an event's window: it shows some things, and a tap on one of them ends it. The event
// remembers by the name of its node that the player had it.
#pragma once

#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"

namespace game {

class ClickableSceneNodeTutorial : public AbstractLobbyTutorial {
public:
    std::vector<Ref<SceneNode>> accentSceneNodes; // none: the own node
    bool turnOffObjects = true;                   // at its end
    Ref<IGetTutorialInfo> e;                      // remembers it

    virtual bool needToShowTutorial() const { return e && !e->isTutorialShowed(node()->name); }
    void stopTutorial();
    void completeTutorial() override;
    bool isTutorialCompleted() const override { return !needToShowTutorial(); }

    static void describe(Describe<ClickableSceneNodeTutorial>&);

protected:
    void startTutorial() override;
    void markTutorialAsCompleted(bool) override {} // who leaves by Back sees it again
    virtual const std::vector<Ref<SceneNode>>& buttons() const { return accentSceneNodes; }

private:
    void addButtonToSceneNode(const Ref<SceneNode>& object);
    void removeButton(const Ref<SceneNode>& object);
};

}
