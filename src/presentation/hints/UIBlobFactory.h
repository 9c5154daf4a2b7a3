// Makes each bubble anew from a template, on the HUD unless it is told another place.
#pragma once

#include "engine/scene/SceneNode.h"
#include "level/bubbles/BlobFactory.h"

namespace game {

class UIBlobFactory : public BlobFactory {
public:
    Ref<SceneNode> blobBlueprint, blobParent;
    bool findParentByLayer = false; // on the sheet of the popups in place of the HUD

    Ref<Blob> createBlob() override;
    static void describe(Describe<UIBlobFactory>&);
};

}
