/*
 * Hands out bubbles either by switching on one that is kept or by making one from a template. The
 * kept one is free while its node is inactive, and its destroyed event frees it again. When there
 * is nothing to give, createBlob returns null, so callers have to check for it.
 */
#include "presentation/spare/BlobFactories.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FakeBlobFactory) {
    d.base<BlobFactory>();
    d.field("blob", &FakeBlobFactory::blob);
}
DESCRIBE(OneInstanceBlobFactory) {
    d.base<FakeBlobFactory>();
    d.field("resourceName", &OneInstanceBlobFactory::resourceName);
    d.field("blobParent", &OneInstanceBlobFactory::blobParent);
}
DESCRIBE(UIAssetRefBlobFactory) {
    d.base<BlobFactory>();
    d.field("blobRef", &UIAssetRefBlobFactory::blobRef);
    d.field("blobParent", &UIAssetRefBlobFactory::blobParent);
}
DESCRIBE(VexelBlobFactory) {
    d.base<BlobFactory>();
    d.field("_blobBlueprint", &VexelBlobFactory::blobBlueprint);
}
DESCRIBE(LocalizedFakeBlobFactory) {
    d.base<BlobFactory>();
    d.field("factories", &LocalizedFakeBlobFactory::factories);
    d.field("languages", &LocalizedFakeBlobFactory::languages);
}

Ref<Blob> FakeBlobFactory::createBlob() {
    if (!blob) return nullptr;
    // An active node means that the bubble is in use, so a second request gets nothing until it is
    // over.
    if (blob->node()->isActive()) {
        DebugConsole::log("blob is displaying", LogType::Warning);
        return nullptr;
    }
    blob->destroyedEvent.add({this, &FakeBlobFactory::onDestroyed});
    blob->node()->setActive(true);
    return blob;
}

void FakeBlobFactory::onDestroyed(const Ref<Blob>& over) {
    // Each createBlob adds this handler once more, so it is taken off after each use.
    over->destroyedEvent.remove({this, &FakeBlobFactory::onDestroyed});
    over->node()->setActive(false);
}

void OneInstanceBlobFactory::onStart() {
    auto blueprint = Assets::load<SceneNode>("blobs/materials/" + resourceName);
    // blob then keeps its former value; if that is null, createBlob returns null too.
    if (!blueprint) return;
    blob = instantiate(blueprint, blobParent)->get<Blob>();
    // Left active, it would count as in use and never be handed out.
    blob->node()->setActive(false);
}

Ref<Blob> UIAssetRefBlobFactory::createBlob() {
    // The popups' parent is looked up only while no parent is set, and is then kept for later
    // bubbles.
    if (auto popups = D::i<IPopupParentProvider>(); popups && !blobParent) blobParent = popups->popupParent();
    auto blueprint = blobRef.isEmpty() ? nullptr : blobRef.asset<SceneNode>();
    return blueprint ? makeOnce(blueprint, blobParent) : nullptr;
}

Ref<Blob> VexelBlobFactory::createBlob() { return blobBlueprint ? makeOnce(blobBlueprint->node()) : nullptr; }

Ref<Blob> LocalizedFakeBlobFactory::createBlob() {
    if (factories.empty()) return nullptr;
    // A language that isn't found gives the length of the list. With two languages and two
    // factories, the second language gives 1, while an unlisted one gives 2, which is out of range
    // and falls back to 0.
    size_t index = size_t(std::ranges::find(languages, Localization::language()) - languages.begin());
    return factories[index < factories.size() ? index : 0]->createBlob();
}

}
