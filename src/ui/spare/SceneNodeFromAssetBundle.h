// Puts a copy of a template from a bundle below itself: when it starts, at the next change of scene, or when somebody
// asks. There is never more than one.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/base/Action.h"
#include "engine/scene/SceneNode.h"

namespace game {

class SceneNodeFromAssetBundle : public Scriptlet {
public:
    PathAndBundleNamePair path;
    bool loadAtStart = false, loadAtStartAsync = false, loadAtSceneChange = false;
    bool spawnAtZero = true;                // else it keeps the place of its template
    Ref<SceneNode> parent;                  // absent: the own node
    Action<Ref<SceneNode>> sceneNodeLoaded; // after each loading; absent when there is nothing

    const Ref<SceneNode>& spawnedObject() const { return spawnedObject_; }
    void load();
    Steplet loadAsync();

    void onStart() override;
    static void describe(Describe<SceneNodeFromAssetBundle>&);

private:
    void onSceneChanged();
    void spawn(const Ref<SceneNode>& blueprint);

    Ref<SceneNode> spawnedObject_;
};

}
