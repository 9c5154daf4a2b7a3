/*
 * Finds a parent for the bubbles and keeps it in blobParent, so that later calls use it again,
 * then makes a new bubble from the blueprint under it.
 */
#include "presentation/hints/UIBlobFactory.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "presentation/hud/LevelHud.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(UIBlobFactory) {
    d.base<BlobFactory>();
    d.field("blobBlueprint", &UIBlobFactory::blobBlueprint);
    d.field("blobParent", &UIBlobFactory::blobParent);
    d.field("findParentByLayer", &UIBlobFactory::findParentByLayer);
}

Ref<Blob> UIBlobFactory::createBlob() {
    auto popups = findParentByLayer ? D::i<IPopupParentProvider>() : nullptr;
    auto hud = S::di<LevelHud>();
    // The popups' sheet is tried before the HUD, which is the fallback when the popups give no
    // parent.
    if (!blobParent && popups) blobParent = popups->popupParent();
    if (!blobParent && hud) blobParent = hud->node();
    return blobBlueprint && blobParent ? makeOnce(blobBlueprint, blobParent) : nullptr;
}

}
