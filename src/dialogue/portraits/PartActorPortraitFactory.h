// A portrait that has a node for each mood, and is its own template.
#pragma once

#include "dialogue/lines/IActorPortrait.h"
#include "engine/base/Event.h"

namespace game {

// Moods count from 1 in setPortrait(), but from 0 in currentPortrait() and in the event.
class PartActorPortraitFactory : public Scriptlet,
                                 public virtual IActorPortrait,
                                 public virtual IActorPortraitFactory,
                                 public virtual IBarkBlobPosition {
public:
    // Slots may be null; index 0 stands in for a mood that isn't there.
    std::vector<Ref<SceneNode>> portraits;

    // Carries -1 when none was active, and is raised even if the mood stays the same.
    Event<int> portraitChanged; // with the one before

    Ref<SceneNode> sceneNode() const override { return node(); }
    Ref<SceneNode> getBlueprint() const override { return node(); }
    int currentPortrait() const override;
    // Also activates the portrait's own node, which undoes disablePortrait().
    void setPortrait(int pic) override;
    void disablePortrait() override { node()->setActive(false); }
    Ref<SceneNode> barkPosition() const override { return barkPosition_; }
    Ref<SceneNode> blobPosition() const override { return blobPosition_; }

    static void describe(Describe<PartActorPortraitFactory>&);

private:
    Ref<SceneNode> barkPosition_, blobPosition_;
    // Mutable because the const getter fills it in on demand; -1 means not yet known.
    mutable int currentPortrait_ = -1;
};

}
