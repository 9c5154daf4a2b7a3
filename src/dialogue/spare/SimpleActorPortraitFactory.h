// A portrait whose moods are pictures of a bundle, each loaded when it is first shown.
#pragma once

#include "dialogue/lines/IActorPortrait.h"
#include "dialogue/spare/SimpleActorPortrait.h"
#include "ui/bundles/ImageAssetReference.h"

namespace game {

class SimpleActorPortraitFactory : public Scriptlet,
                                   public virtual IActorPortrait,
                                   public virtual IActorPortraitFactory {
public:
    Ref<SimpleActorPortrait> actorPortrait;
    std::vector<ImageAssetReference> portraits;

    Ref<SceneNode> sceneNode() const override { return node(); }
    // actorPortrait has to be set before this is called; setPortrait, in contrast, does nothing
    // without it.
    Ref<SceneNode> getBlueprint() const override { return actorPortrait->node(); }
    // Counts from 0, while setPortrait counts from 1: after setPortrait(3) with three usable
    // pictures this is 2.
    int currentPortrait() const override { return std::max(currentPortrait_, 0); }
    void setPortrait(int pic) override;
    void disablePortrait() override { node()->setActive(false); }

    static void describe(Describe<SimpleActorPortraitFactory>&);

private:
    // Stays at -1 until a picture has been chosen; currentPortrait() then reports 0.
    int currentPortrait_ = -1;
};

}
