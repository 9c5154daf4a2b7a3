/*
 * Builds a body from its settings: the model is instantiated, extra nodes are hung onto it, and an
 * animator and a rig are added and filled in. Names in the settings are turned into nodes of this
 * very model by getChild(), which throws if one is not found. spawnRig() catches that, destroys
 * the half-built model and returns an empty reference. The rig still needs its init() from the
 * caller.
 */
#include "lobby/characters/IsoAliveRigSpawner.h"

#include "core/log/DebugConsole.h"
#include "engine/draw/Particles.h"
#include "lobby/characters/AnimatorTransformCompensator.h"
#include "lobby/characters/DollSounds.h"
#include "lobby/characters/DollView.h"

namespace game {

// The caller must expect an empty result, both for a missing model and for a name that leads
// nowhere.
Ref<IsoAliveRig> IsoAliveRigSpawner::spawnRig(IsoAliveRigSettings& settings, const Ref<SceneNode>& container,
                                              const std::string& who) {
    auto blueprint = settings.rigModel();
    if (!blueprint) {
        DebugConsole::log("Unable to spawn rigsettings: " + settings.rigObject.pathToAsset().toString() +
                              " for " + who,
                          LogType::Error);
        return {};
    }
    auto model = instantiate(blueprint, container);
    model->name = settings.name;
    try {
        // Comes first, since the names looked up later may be those of the extra nodes or of
        // something inside them.
        spawnAdditionalSceneNodes(settings, model);
        // Switched off while the components are added. IsoAliveRig::onEnable() gives up without an
        // animator, so it must not run before the rig is filled in; switching the model on again
        // below sets it going.
        model->setActive(false);
        auto rig = addIsoAliveRig(settings, model);
        applyMaterials(settings, model);
        model->setActive(true);
        return rig;
    } catch (const Error& error) {
        DebugConsole::log(error.what(), LogType::Error);
        destroy(model);
        return {};
    }
}

Ref<SceneNode> IsoAliveRigSpawner::getChild(const std::string& name, const Ref<SceneNode>& root) {
    auto child = root->at(name);
    if (!child) throw Error("Failed to find child " + name + " in " + root->name);
    return child;
}

std::vector<Ref<SceneNode>> IsoAliveRigSpawner::getChildObjects(const std::vector<std::string>& names,
                                                                const Ref<SceneNode>& root) {
    std::vector<Ref<SceneNode>> children;
    for (auto& name : names) children.push_back(getChild(name, root));
    return children;
}

void IsoAliveRigSpawner::spawnAdditionalSceneNodes(IsoAliveRigSettings& settings,
                                                   const Ref<SceneNode>& model) {
    for (auto& [reference, parentName, position, euler, scale] : settings.additionalSceneNodes) {
        auto blueprint = reference.asset<SceneNode>();
        // A node whose asset is missing is left out and the body is built without it, whereas a
        // wrong parent name ends the whole spawn.
        if (!blueprint) continue;
        auto node = instantiate(blueprint, parentName.empty() ? model : getChild(parentName, model));
        node->setLocalPosition(position);
        node->setLocalEuler(euler);
        node->setLocalScale(scale);
    }
}

void IsoAliveRigSpawner::applyMaterials(IsoAliveRigSettings& settings, const Ref<SceneNode>& model) {
    for (auto& target : settings.materials) {
        auto renderer = getChild(target.rendererName, model)->get<Renderer>();
        if (!renderer) throw Error("Failed to find a renderer on " + target.rendererName);
        // The list is replaced, not added to: a renderer with three materials and a target with
        // one ends up with one. The order in the settings is the order on the renderer.
        renderer->materials.clear();
        for (AssetReference& material : target.materials)
            renderer->materials.push_back(material.asset<Material>());
    }
}

Ref<AnimatorTransformCompensator> IsoAliveRigSpawner::addCompensator(const IsoAliveRigSettings& settings,
                                                                     const Ref<SceneNode>& model) {
    // The rig can do without a compensator and checks for it before each use.
    if (settings.compensatorBoneRootName.empty()) return {};
    auto compensator = model->add<AnimatorTransformCompensator>();
    compensator->boneRoot = getChild(settings.compensatorBoneRootName, model);
    compensator->zPos = compensator->xRot = compensator->zRot = false;
    return compensator;
}

Ref<IsoAliveRig> IsoAliveRigSpawner::addIsoAliveRig(IsoAliveRigSettings& settings,
                                                    const Ref<SceneNode>& model) {
    auto animator = model->get<Animator>();
    // An animator that the model brings along is kept and just gets the controller from the
    // settings.
    if (!animator) animator = model->add<Animator>();
    animator->setController(settings.controller());
    if (model->get<Skeletal>()) {
        model->add<DollView>();
        model->add<DollSounds>();
    }
    auto compensator = addCompensator(settings, model);

    auto rig = model->add<IsoAliveRig>();
    rig->animator = animator;
    rig->transformCompensator = compensator;
    // Has to follow the setting of rig->animator, which it passes on to the loader.
    rig->initAnimationLoader();
    rig->defaultState = settings.defaultStateName;
    rig->triggerStatePairList = settings.triggerStatePairList;
    if (!settings.shadowFollowTargetName.empty())
        rig->shadowFollowTarget = getChild(settings.shadowFollowTargetName, model);
    rig->allSwitchableSceneNodes = getChildObjects(settings.switchableObjectsNames, model);
    // The list is filled completely before any look is applied, as the rig later keeps pointers to
    // its entries.
    for (auto& description : settings.viewStates)
        rig->viewStatesList.push_back(createViewState(description, model));
    for (auto& lods : settings.lodsObjectsNames)
        rig->lodsObjects.push_back({getChild(lods.lowPolyName, model), getChild(lods.highPolyName, model)});
    // Emitters on the extra nodes are found too, because those already hang on the model, and so
    // are those on parts that are switched off.
    rig->particles = model->allInChildren<Particles>(Inactive::Include);
    return rig;
}

IsoAliveViewState IsoAliveRigSpawner::createViewState(IsoAliveViewStateDescription& description,
                                                      const Ref<SceneNode>& model) {
    return {description.stateName,
            getChildObjects(description.activeSceneNodesNames, model),
            description.overrideTexture,
            description.stateTexture.asset<Texture>(),
            description.showParticlesOnAppear,
            description.isSignificant,
            description.transitionTo,
            description.transitionMaterial.asset<Material>(),
            description.transitionTime};
}

}
