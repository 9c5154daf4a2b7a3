// What a person's body is made of: a doll, the animator that moves it, what is hung onto it, and how it can look. All of it
// may lie in bundles that come later; see IsoAliveRigSpawner.
#pragma once

#include "engine/assets/Assetlet.h"
#include "engine/motion/Controller.h"
#include "lobby/characters/IsoAliveViewState.h"

namespace game {

class IsoAliveRigSettings : public Assetlet {
public:
    struct AdditionalSceneNode {
        AssetReference sceneNode;
        std::string parentName; // a path in the model; empty: its root
        Vec3 localPosition, localEulerAngles, localScale{1, 1, 1};
        static void describe(Describe<AdditionalSceneNode>&);
    };
    struct LodsObjectNames {
        std::string lowPolyName, highPolyName;
        static void describe(Describe<LodsObjectNames>&);
    };
    struct MaterialsAndTarget {
        std::string rendererName;
        std::vector<AssetReference> materials;
        static void describe(Describe<MaterialsAndTarget>&);
    };

    AssetReference rigObject, animatorController;
    std::string defaultStateName;
    std::string compensatorBoneRootName; // empty: no move carries the person along
    std::string shadowFollowTargetName;
    std::vector<AdditionalSceneNode> additionalSceneNodes;
    std::vector<MaterialsAndTarget> materials;
    std::vector<std::string> switchableObjectsNames;
    std::vector<LodsObjectNames> lodsObjectsNames;
    std::vector<IsoAliveViewStateDescription> viewStates;
    std::vector<TriggerClipNamePair> triggerStatePairList;

    Event<Ref<IsoAliveRigSettings>> assetsLoaded;

    bool canRigBeSpawned() const; // the bundles are there; looks may still lack a texture
    bool isLoaded() const;        // and nothing that belongs to it is on its way
    Ref<SceneNode> rigModel() { return rigObject.asset<SceneNode>(); }
    Ref<Controller> controller() { return animatorController.asset<Controller>(); }

    Steplet loadAssetsAsync(); // one after the other; without a model or an animator it only logs
    void loadAssets();

    static void describe(Describe<IsoAliveRigSettings>&);

private:
    std::vector<AssetReference> looks() const; // all but the model and its animator
};

}
