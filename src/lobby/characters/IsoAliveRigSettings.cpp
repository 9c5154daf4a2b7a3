/*
 * Loads the parts of a body and tells whether they are there. The model and the controller are
 * treated apart from the rest, which looks() gathers into one list for both ways of loading and
 * for isLoaded(). loadAssetsAsync() spreads the work over steps, while loadAssets() asks for
 * everything within one call. Both raise assetsLoaded at their end.
 */
#include "lobby/characters/IsoAliveRigSettings.h"

#include "core/log/DebugConsole.h"

namespace game {

// Names its nodes instead of referring to them, because they belong to a model that is yet to be
// spawned. The spawner's createViewState() looks them up there.
DESCRIBE(IsoAliveViewStateDescription) {
    using State = IsoAliveViewStateDescription;
    d.field("stateName", &State::stateName);
    d.field("activeSceneNodesNames", &State::activeSceneNodesNames);
    d.field("overrideTexture", &State::overrideTexture);
    d.field("stateTexture", &State::stateTexture);
    d.field("showParticlesOnAppear", &State::showParticlesOnAppear);
    d.field("isSignificant", &State::isSignificant);
    d.field("transitionTo", &State::transitionTo);
    d.field("transitionMaterial", &State::transitionMaterial);
    d.field("transitionTime", &State::transitionTime);
}
// Lets the rig jump straight to the state that a trigger leads to when the way is skipped.
DESCRIBE(TriggerClipNamePair) {
    d.field("trigger", &TriggerClipNamePair::trigger);
    d.field("stateName", &TriggerClipNamePair::stateName);
}
DESCRIBE(IsoAliveRigSettings::AdditionalSceneNode) {
    using Node = IsoAliveRigSettings::AdditionalSceneNode;
    d.field("sceneNode", &Node::sceneNode);
    d.field("parentName", &Node::parentName);
    d.field("localPosition", &Node::localPosition);
    d.field("localEulerAngles", &Node::localEulerAngles);
    d.field("localScale", &Node::localScale);
}
DESCRIBE(IsoAliveRigSettings::LodsObjectNames) {
    d.field("lowPolyName", &IsoAliveRigSettings::LodsObjectNames::lowPolyName);
    d.field("highPolyName", &IsoAliveRigSettings::LodsObjectNames::highPolyName);
}
DESCRIBE(IsoAliveRigSettings::MaterialsAndTarget) {
    d.field("rendererName", &IsoAliveRigSettings::MaterialsAndTarget::rendererName);
    d.field("materials", &IsoAliveRigSettings::MaterialsAndTarget::materials);
}
DESCRIBE(IsoAliveRigSettings) {
    d.base<Assetlet>();
    d.field("rigObject", &IsoAliveRigSettings::rigObject);
    d.field("animatorController", &IsoAliveRigSettings::animatorController);
    d.field("defaultStateName", &IsoAliveRigSettings::defaultStateName);
    d.field("compensatorBoneRootName", &IsoAliveRigSettings::compensatorBoneRootName);
    d.field("shadowFollowTargetName", &IsoAliveRigSettings::shadowFollowTargetName);
    d.field("additionalSceneNodes", &IsoAliveRigSettings::additionalSceneNodes);
    d.field("materials", &IsoAliveRigSettings::materials);
    d.field("switchableObjectsNames", &IsoAliveRigSettings::switchableObjectsNames);
    d.field("lodsObjectsNames", &IsoAliveRigSettings::lodsObjectsNames);
    d.field("viewStates", &IsoAliveRigSettings::viewStates);
    d.field("triggerStatePairList", &IsoAliveRigSettings::triggerStatePairList);
}

// Textures and transition materials of the view states are not asked about. Empty lists pass, so a
// body without extra nodes or materials needs just its model and controller.
bool IsoAliveRigSettings::canRigBeSpawned() const {
    auto isThere = [](const AssetReference& reference) { return reference.requiredBundleExists(); };
    return isThere(rigObject) && isThere(animatorController) &&
           std::ranges::all_of(additionalSceneNodes, isThere, &AdditionalSceneNode::sceneNode) &&
           std::ranges::all_of(materials,
                               [&](auto& target) { return std::ranges::all_of(target.materials, isThere); });
}

// The model must be loaded, but the others merely must not be loading. A look that was never
// requested therefore does not hold the answer back.
bool IsoAliveRigSettings::isLoaded() const {
    return rigObject.isLoaded() && !animatorController.isAsyncLoadingInProgress() &&
           std::ranges::none_of(looks(), &AssetReference::isAsyncLoadingInProgress);
}

// The references are copied as they are, empty ones included, so loadAssetsAsync() has to sort
// those out.
std::vector<AssetReference> IsoAliveRigSettings::looks() const {
    std::vector<AssetReference> looks;
    for (auto& state : viewStates) {
        looks.push_back(state.stateTexture);
        looks.push_back(state.transitionMaterial);
    }
    for (auto& node : additionalSceneNodes) looks.push_back(node.sceneNode);
    for (auto& target : materials) std::ranges::copy(target.materials, std::back_inserter(looks));
    return looks;
}

// Returns early without a model or a controller, and then assetsLoaded is not raised. If the
// controller is the one lacking, the model has been loaded by then.
Steplet IsoAliveRigSettings::loadAssetsAsync() {
    if (rigObject.isEmpty())
        co_return DebugConsole::log("LoadAssetsAsync rigObject is empty!", LogType::Error);
    co_yield rigObject.loadAssetAsyncSteplet();
    if (animatorController.isEmpty())
        co_return DebugConsole::log("LoadAssetsAsync animatorController is empty!", LogType::Error);
    co_yield animatorController.loadAssetAsyncSteplet();
    // A view state need not have a texture or a transition material, so empty entries are passed
    // over.
    for (AssetReference& look : looks())
        if (!look.isEmpty()) co_yield look.loadAssetAsyncSteplet();
    assetsLoaded.raise(this);
}

// The results are dropped here; the calls serve to have the assets fetched. The event follows
// without a look at what came back.
void IsoAliveRigSettings::loadAssets() {
    rigModel();
    controller();
    for (AssetReference& look : looks()) look.asset();
    assetsLoaded.raise(this);
}

}
