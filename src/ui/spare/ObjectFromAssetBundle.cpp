/*
 * Asks for a bundle at the start, loads a template from it, puts a copy beside this placeholder
 * and destroys the placeholder. The event is raised on failure too, so it doesn't prove that the
 * object is there, and it comes twice if a bundle that was absent at first arrives later.
 */
#include "ui/spare/ObjectFromAssetBundle.h"

#include "core/log/DebugConsole.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "ui/bundles/AssetReference.h"

namespace game {

DESCRIBE(ObjectFromAssetBundle) {
    d.base<Scriptlet>();
    d.field("bundleName", &ObjectFromAssetBundle::bundleName);
    d.field("objectPath", &ObjectFromAssetBundle::objectPath);
}

void ObjectFromAssetBundle::loadFromBundle() {
    auto bundles = D::i<ILoadedBundles>();
    if (!bundles) return tell();
    if (!bundles->existsCurrentOrIncludedBundle(bundleName)) tell();
    // Listens before asking, so that a bundle announced during the call isn't missed.
    listen(bundles->bundleLoaded, {this, &ObjectFromAssetBundle::onBundleLoaded});
    bundles->loadBundle(bundleName);
}

void ObjectFromAssetBundle::onBundleLoaded(const Ref<Bundle>& bundle) {
    auto bundles = D::i<ILoadedBundles>();
    // Other bundles are announced here too; only the one held under bundleName counts.
    if (!bundle || bundles->getLoadedBundle(bundleName) != bundle) return;
    // A further announcement would otherwise make a second copy.
    bundles->bundleLoaded.remove({this, &ObjectFromAssetBundle::onBundleLoaded});
    startSteplet(apply());
}

Steplet ObjectFromAssetBundle::apply() {
    AssetReference object({"", objectPath, bundleName});
    co_yield object.loadAssetAsyncSteplet();
    if (auto blueprint = object.asset<SceneNode>()) {
        instantiate(blueprint, node()->parent());
        // Raised before the destruction, as listeners are handed this component.
        tell();
        destroy(node());
    } else {
        DebugConsole::log("Failed to load " + objectPath + " from " + bundleName, LogType::Error);
        tell();
    }
}

}
