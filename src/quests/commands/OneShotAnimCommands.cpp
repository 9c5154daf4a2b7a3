/*
 * Loads blueprints of short animations, puts copies of them into the scene and lets later commands
 * change, trigger or destroy those copies. Spawning checks the parameters, loads the blueprint,
 * picks a parent or a point and hands the script's own name to init(). The commands that follow
 * find the copy by that name through OneShotAnim::spawned() and pass quietly when there is none.
 * Preloading an animation goes through the same loader as spawning but drops the result.
 */
#include "quests/commands/OneShotAnimCommands.h"

#include "core/log/DebugConsole.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "engine/assets/Assets.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/characters/OneShotAnimContainer.h"
#include "lobby/objects/IsoFieldController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandOneShotAnimSpawn) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandOneShotAnimMimic) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandOneShotAnimTrigger) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandOneShotAnimDestroy) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandPreloadOneShotAnim) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandPreloadOneShotRig) { d.base<SequencerCommand>(); }

// The resources folder is asked first and the container only when nothing was found there, so a
// show in the folder wins over an entry of the same name. The callback comes once on success and
// on failure, with nullptr for a failure, so a waiting command can end. The name is taken by value
// because the coroutine goes on after the caller's string may be gone.
Steplet SequencerCommandOneShotAnimSpawn::loadAnimObject(std::string name, Action<Ref<SceneNode>> loaded) {
    AssetLoad show = Assets::loadAsync("island/shows/" + name);
    co_yield show;
    auto blueprint = show.result<SceneNode>();
    auto container = blueprint ? nullptr : Assets::load<OneShotAnimContainer>("OneShotAnims");
    auto* link = container ? container->getAnimationByName(name) : nullptr;
    if (link) {
        Steplet loading =
            D::i<ILoadedBundles>()->loadAssetFromBundleAsync(link->pathToAsset(), Type::of<SceneNode>());
        // The bundle's loader leaves its asset as its current value, so it is read after the wait,
        // and only if it holds an object.
        co_yield loading;
        if (loading.current().is<Ref<Object>>())
            blueprint = loading.current().as<Ref<Object>>().as<SceneNode>();
    }
    std::string from = link ? link->pathToAsset().assetBundleName : "resources", problem;
    // Three failures are told apart: the name is in neither place, the asset did not load, or the
    // loaded node has no OneShotAnim. In the last case the blueprint is not null but still must
    // not reach the callback.
    if (!blueprint && !link)
        problem = "OneShotAnimContainer does not contain animation named \"" + name + "\"";
    else if (!blueprint || !blueprint->get<OneShotAnim>())
        problem =
            (blueprint ? "OneShotAnim is null " : "Failed to load ") + name + " from assetBundle " + from;
    if (!problem.empty()) DebugConsole::log(problem, LogType::Error);
    loaded(problem.empty() ? blueprint : nullptr);
}

void SequencerCommandOneShotAnimSpawn::play(const Value&) {
    std::string kind = getParameter(0), customName = getParameter(2);
    bool isKnown = kind == "simple" || kind == "iso" || kind == "xy";
    // A name that is already in use ends the command here, before anything is loaded, since later
    // commands could not tell two copies apart.
    if (!isKnown || getParameter(1).empty() || customName.empty() || OneShotAnim::spawned(customName))
        return stop();
    startSteplet(loadAnimObject(getParameter(1), {this, &SequencerCommandOneShotAnimSpawn::spawn}));
}

// Where an animation of a thing stands.
Ref<SceneNode> SequencerCommandOneShotAnimSpawn::anchor() const {
    auto field = S::di<IsoFieldController>();
    std::string name = getParameter(3), part = getParameter(4);
    auto object = field && !name.empty() ? field->getIsoFieldObjectByName(name) : nullptr;
    if (!object) return {};
    // Without a part the thing's own buildingObjectPos is preferred, and its node is the
    // substitute.
    if (part.empty()) return object->buildingObjectPos ? object->buildingObjectPos : object->node();
    // Each node is asked for the child itself before the search goes deeper, branch by branch, and
    // the first match is kept. It is a std::function because the lambda has to call itself.
    std::function<Ref<SceneNode>(const Ref<SceneNode>&)> find = [&](const Ref<SceneNode>& node) {
        auto found = node->child(part);
        for (auto* child : std::vector(node->children()))
            if (!found) found = find(child);
        return found;
    };
    auto found = find(object->node());
    // An unknown part is no failure: the animation then stands at the thing's node.
    return found ? found : object->node();
}

void SequencerCommandOneShotAnimSpawn::spawn(const Ref<SceneNode>& blueprint) {
    if (!blueprint) return stop();
    std::string kind = getParameter(0);
    Ref<SceneNode> copy;
    if (kind == "xy") {
        // "xy,gull,first_gull,7,4" gives 7 and 4. If either number is missing or unreadable,
        // nothing is spawned.
        auto x = StringTools::floatTryParse(getParameter(3)), y = StringTools::floatTryParse(getParameter(4));
        if (!x || !y) return stop();
        // By default the numbers are a tile, which IsoWorld turns into a place. With "false", or
        // when no IsoWorld is found, they are used unchanged.
        auto world = getParameterAsBool(5, true) ? Scenes::find<IsoWorld>() : nullptr;
        Vec2 place = world ? world->toScreen({*x, *y, 0}) : Vec2(*x, *y);
        copy = instantiateAt(blueprint, {place.x, place.y, 0});
    } else {
        auto popups = D::i<IPopupParentProvider>();
        auto parent = kind == "iso" ? anchor() : popups ? popups->popupParent() : nullptr;
        if (!parent) return stop();
        copy = instantiate(blueprint, parent);
        // The copy goes to the origin of its parent, whatever position the blueprint had.
        copy->setLocalPosition({});
    }
    // The component needs no check here, because loadAnimObject() passes on only blueprints that
    // have it. The command lasts until the animation calls back.
    copy->get<OneShotAnim>()->init(getParameter(2), {this, [this] { stop(); }});
}

void SequencerCommandOneShotAnimMimic::play(const Value&) {
    stop();
    auto animation = OneShotAnim::spawned(getParameter(0));
    std::string mimic = getParameter(1), source = getParameter(2), name = getParameter(3);
    if (!animation || mimic.empty() || name.empty()) return;
    if (source == "isoObject") return animation->tryApplyMimic(mimic, name, getParameter(4));
    if (source != "bundle" || getParameter(4).empty()) return;
    // For "first_boat,Hull,bundle,boats,sail" this asks the bundle "boats" for "mimics/sail"; the
    // order is name, path, bundle, as for videos.
    PathAndBundleNamePair link{getParameter(4), "mimics/" + getParameter(4), name};
    if (auto sprite = D::i<ILoadedBundles>()->loadAssetFromBundle<Sprite>(link))
        animation->applyMimic(mimic, sprite);
}

void SequencerCommandOneShotAnimTrigger::play(const Value&) {
    auto animation = OneShotAnim::spawned(getParameter(0));
    if (animation && !getParameter(1).empty()) animation->setTrigger(getParameter(1), getParameter(2));
    stop();
}

// The command does not wait until the animation is gone.
void SequencerCommandOneShotAnimDestroy::play(const Value&) {
    if (auto animation = OneShotAnim::spawned(getParameter(0)))
        animation->destroyAnim(getParameterAsFloat(1));
    stop();
}

// A failed load calls back too, so the script goes on either way.
void SequencerCommandPreloadOneShotAnim::play(const Value&) {
    startSteplet(
        SequencerCommandOneShotAnimSpawn::loadAnimObject(getParameter(0), {this, [this] { stop(); }}));
}

void SequencerCommandPreloadOneShotRig::play(const Value&) {
    auto field = getParameter(0).empty() ? nullptr : S::di<IsoFieldController>();
    auto person = field ? field->getIsoFieldObjectByName(getParameter(0)).as<IsoAlive>() : nullptr;
    std::string name = getParameter(1);
    if (!person || name.empty()) return stop();
    // If the person already has settings of that name, their assets are loaded by a steplet of
    // this command; otherwise the person does the loading and calls back.
    if (auto settings = person->getRigSettings(name))
        startSteplet(load(settings));
    else
        person->preLoadRig(name, {this, [this] { stop(); }});
}

Steplet SequencerCommandPreloadOneShotRig::load(Ref<IsoAliveRigSettings> settings) {
    co_yield settings->loadAssetsAsync();
    stop();
}

}
