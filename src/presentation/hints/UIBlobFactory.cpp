#include "presentation/hints/UIBlobFactory.h"

#include "core/registry/SceneComponentProvider.h"
#include "presentation/hud/LevelHud.h"

namespace game {

DESCRIBE(UIBlobFactory) {
    d.base<BlobFactory>();
    d.field("blobBlueprint", &UIBlobFactory::blobBlueprint);
    d.field("blobParent", &UIBlobFactory::blobParent);
}

Ref<Blob> UIBlobFactory::createBlob() {
    if (!blobParent)
        if (auto hud = S::di<LevelHud>()) blobParent = hud->node();
    if (!blobBlueprint || !blobParent) return nullptr;
    auto blob = instantiate(blobBlueprint, blobParent)->get<Blob>();
    blob->destroyedEvent.add({this, [](const Ref<Blob>& over) { destroy(over->node()); }});
    return blob;
}

}
