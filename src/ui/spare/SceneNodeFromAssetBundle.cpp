/*
 * Spawns a copy of a bundled template and keeps it. onStart takes at most one way to load, the
 * first whose flag is set: at once, as a steplet, or when a scene has loaded. The ways meet in
 * spawn, which places the copy, lets it initialise and then tells the callback.
 */
#include "ui/spare/SceneNodeFromAssetBundle.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "ui/bundles/AssetReference.h"
#include "ui/spare/ISceneNodeFromAssetBundle.h"

namespace game {

DESCRIBE(SceneNodeFromAssetBundle) {
    using S = SceneNodeFromAssetBundle;
    d.base<Scriptlet>();
    d.field("path", &S::path);
    d.field("loadAtStart", &S::loadAtStart);
    d.field("loadAtStartAsync", &S::loadAtStartAsync);
    d.field("loadAtSceneChange", &S::loadAtSceneChange);
    d.field("spawnAtZero", &S::spawnAtZero);
    d.field("parent", &S::parent);
}

void SceneNodeFromAssetBundle::onStart() {
    if (loadAtStart)
        load();
    else if (loadAtStartAsync)
        startSteplet(loadAsync());
    else if (loadAtSceneChange)
        listen(Scenes::loaded, {this, &SceneNodeFromAssetBundle::onSceneChanged});
}

void SceneNodeFromAssetBundle::onSceneChanged() {
    // Stops listening at the first call, so that later scenes don't load again.
    Scenes::loaded.remove({this, &SceneNodeFromAssetBundle::onSceneChanged});
    startSteplet(loadAsync());
}

void SceneNodeFromAssetBundle::load() {
    AssetReference blueprint(path);
    // An empty path ends here, without a call of sceneNodeLoaded.
    if (!blueprint.isEmpty()) spawn(blueprint.asset<SceneNode>());
}

Steplet SceneNodeFromAssetBundle::loadAsync() {
    AssetReference blueprint(path);
    co_yield blueprint.loadAssetAsyncSteplet();
    spawn(blueprint.asset<SceneNode>());
}

void SceneNodeFromAssetBundle::spawn(const Ref<SceneNode>& blueprint) {
    // A second loading makes no new copy, but the callback below is still called, with the first
    // one.
    if (blueprint && !spawnedObject_) {
        spawnedObject_ = instantiate(blueprint, parent ? parent : node());
        if (spawnAtZero) {
            spawnedObject_->setLocalPosition({});
            spawnedObject_->setLocalRotation({});
            spawnedObject_->setLocalScale({1, 1, 1});
        }
        // Comes after the placing and before the callback, so init() finds the final transform and
        // listeners get a node that is initialised.
        if (auto part = spawnedObject_->get<ISceneNodeFromAssetBundle>()) part->init();
    }
    if (sceneNodeLoaded) sceneNodeLoaded(spawnedObject_);
}

}
