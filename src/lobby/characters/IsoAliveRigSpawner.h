// Builds a person's body from its settings, which have to be loaded.
#pragma once

#include "lobby/characters/IsoAliveRig.h"
#include "lobby/characters/IsoAliveRigSettings.h"

namespace game {

class IsoAliveRigSpawner {
public:
    // Below the container. Absent, with a log line, when the model or a part of it is missing.
    static Ref<IsoAliveRig> spawnRig(IsoAliveRigSettings& settings, const Ref<SceneNode>& container,
                                     const std::string& who);

private:
    static Ref<SceneNode> getChild(const std::string& name, const Ref<SceneNode>& root);
    static std::vector<Ref<SceneNode>> getChildObjects(const std::vector<std::string>& names,
                                                       const Ref<SceneNode>& root);
    static void spawnAdditionalSceneNodes(IsoAliveRigSettings& settings, const Ref<SceneNode>& model);
    static void applyMaterials(IsoAliveRigSettings& settings, const Ref<SceneNode>& model);
    static Ref<AnimatorTransformCompensator> addCompensator(const IsoAliveRigSettings& settings,
                                                            const Ref<SceneNode>& model);
    static Ref<IsoAliveRig> addIsoAliveRig(IsoAliveRigSettings& settings, const Ref<SceneNode>& model);
    static IsoAliveViewState createViewState(IsoAliveViewStateDescription& description,
                                             const Ref<SceneNode>& model);
};

}
