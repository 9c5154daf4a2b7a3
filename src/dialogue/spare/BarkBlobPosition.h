// Says where the bubble of somebody is anchored who has no portrait.
#pragma once

#include "dialogue/lines/IActorPortrait.h"
#include "engine/scene/SceneNode.h"

namespace game {

class BarkBlobPosition : public Scriptlet, public virtual IBarkBlobPosition {
public:
    Ref<SceneNode> bark, blob;

    Ref<SceneNode> barkPosition() const override { return bark; }
    Ref<SceneNode> blobPosition() const override { return blob; }
    static void describe(Describe<BarkBlobPosition>&);
};

}
