/*
 * Describes the fields of a state and makes its view on demand. load copies the blueprint, from
 * the built-in assets or a named bundle, and remembers where the copy stood; from then on the view
 * reference is the mark of a loaded state. unload destroys the view's node and clears the
 * reference, so that the next load makes a new copy. While nothing is loaded, disable and setColor
 * do nothing, and mainSprite reads the blueprint instead.
 */
#include "lobby/states/StateOfISO.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"

namespace game {

// Lists the values of BuildType in the order of the enum; a change to one list has to be made in
// the other.
DESCRIBE_ENUM(BuildType, None, BuildingObject, Fall, Alpha, CrossAlpha, CrossRiseAlpha, SpineAnim, CrossFade,
              CrossFadeWithBuildingObject);

// alreadyBought, view and the remembered position are left out on purpose of this list: they arise
// while the game runs.
DESCRIBE(StateOfISO) {
    d.field("name", &StateOfISO::name);
    d.field("stateBlueprintPath", &StateOfISO::stateBlueprintPath)
        .tag("names", "assets")
        .tag("bundle", "assetBundleName");
    d.field("assetBundleName", &StateOfISO::assetBundleName);
    d.field("isInteractableByClick", &StateOfISO::isInteractableByClick);
    d.field("isInteractableByHold", &StateOfISO::isInteractableByHold);
    d.field("isInteractableByIdle", &StateOfISO::isInteractableByIdle);
    d.field("isSelectableByPlayer", &StateOfISO::isSelectableByPlayer);
    d.field("occupyTiles", &StateOfISO::occupyTiles);
    d.field("isDrawing", &StateOfISO::isDrawing);
    d.field("customIsoObjectSize", &StateOfISO::customIsoObjectSize);
    d.field("customIsoObjectPosition", &StateOfISO::customIsoObjectPosition);
    d.field("stateRadius", &StateOfISO::stateRadius);
    d.field("setStateAnimator", &StateOfISO::setStateAnimator);
    d.field("setStateStateName", &StateOfISO::setStateStateName);
    d.field("buildingType", &StateOfISO::buildingType);
    d.field("buildSeconds", &StateOfISO::buildSeconds);
    d.field("stateName", &StateOfISO::stateName);
    d.field("isBuildParallelAnimatorRunner", &StateOfISO::isBuildParallelAnimatorRunner);
    d.field("usePrevStateAnimator", &StateOfISO::usePrevStateAnimator);
    d.field("customizeType", &StateOfISO::customizeType);
    d.field("firstCustomizeType", &StateOfISO::firstCustomizeType);
    d.field("finishCustomizeType", &StateOfISO::finishCustomizeType);
    d.field("customizeDuration", &StateOfISO::customizeDuration);
    d.field("firstCustomizeDuration", &StateOfISO::firstCustomizeDuration);
    d.field("finishCustomizeDuration", &StateOfISO::finishCustomizeDuration);
    d.field("cost", &StateOfISO::cost);
    d.field("descriptionTag", &StateOfISO::descriptionTag).tag("names", "texts");
    d.field("previewPicture", &StateOfISO::previewPicture);
    d.field("notificationId", &StateOfISO::notificationId).tag("names", "notifications");
}

Ref<SceneNode> StateOfISO::blueprint() const {
    // A state without a path is valid and gives null silently; only a path that fails to load is
    // logged as an error.
    if (!isInitialized()) return {};
    auto bundle = assetBundleName.empty() ? Assets::builtIn() : Bundle::named(assetBundleName);
    auto blueprint = bundle ? bundle->load<SceneNode>(stateBlueprintPath) : nullptr;
    if (!blueprint)
        DebugConsole::log("Failed Loading Blueprint :: " + stateBlueprintPath +
                              " :: FROM BUNDLE :: " + assetBundleName + " ::",
                          LogType::Error);
    return blueprint;
}

void StateOfISO::load(Ref<SceneNode> parent, bool setActiveTrue) {
    // A loaded view is only moved back, for instance after a rise has lifted it. Parent and
    // setActiveTrue have no effect then.
    if (view) return view->node()->setLocalPosition(defaultLocalPos_);
    auto source = blueprint();
    if (!source) return;
    auto copy = instantiate(source, parent);
    // Taken right after copying, before any tween can move the node.
    defaultLocalPos_ = copy->localPosition();
    view = copy->inChildren<IsoStaticStateView>(Inactive::Include);
    // Art without the component gets one on its root, so view is set after each load that found a
    // blueprint.
    if (!view) view = copy->add<IsoStaticStateView>();
    // Otherwise the copy keeps the active flag it came with, and tweenAlpha can switch the view's
    // node on later.
    if (setActiveTrue) copy->setActive(true);
}

void StateOfISO::unload() {
    if (view) destroy(view->node());
    view = {};
}

void StateOfISO::disable() {
    if (view) view->disable();
}

void StateOfISO::setColor(const Colour& colour) {
    if (view) view->setColor(colour);
}

Ref<Sprite> StateOfISO::mainSprite() const {
    // An unloaded state is answered from the blueprint itself, without making a copy. The result
    // is null if there is no blueprint or it holds no renderer.
    auto node = view ? view->node() : blueprint();
    auto renderer = node ? node->inChildren<SpriteRenderer>(Inactive::Include) : nullptr;
    return renderer ? renderer->sprite : nullptr;
}

}
