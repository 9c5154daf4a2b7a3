/*
 * Keeps the things and people of the island by name and carries out what others ask of them.
 * Objects that register early wait in a list until start() opens the field, enters them and brings
 * them up step by step; isInitialized_ is set at the very end of that. Changes of state go to the
 * object first and then to IsoSaveManager, while the object's own signal brings the taken tiles up
 * to date. Paid rushing goes the other way round: the purchase is stored first and the build ends
 * after it. Taps become either a walk of the main character or a pointer that says no.
 */
#include "lobby/objects/IsoFieldController.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceModel.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/device/Device.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/Events.h"
#include "lobby/camera/CameraController.h"
#include "lobby/camera/LobbyMapController.h"
#include "lobby/characters/IIslandIdleManager.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/objects/IsoLuaFunctions.h"
#include "lobby/objects/IsoObjectPatcher.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/IsoStaticObject.h"
#include "lobby/save/IsoModelUserData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// The longest wait holds for each wait by itself: start() has three in a row, so an island that
// lacks everything opens after about 30 seconds.
constexpr double longestWait = 10, savePeriod = 300; // seconds
constexpr size_t mostPointers = 2;                   // of a kind

}

DESCRIBE(IsoFieldController) {
    d.base<Scriptlet>().implements<IBuildableObjectProvider>().implements<IGround>();
    d.field("tileMap", &IsoFieldController::tileMap);
    d.field("buildRushPopupName", &IsoFieldController::buildRushPopupName).tag("names", "popups");
    d.field("wayPointerBlueprint", &IsoFieldController::wayPointerBlueprint);
    d.field("negativePointerBlueprint", &IsoFieldController::negativePointerBlueprint);
}

// The same object is registered under its class and under both interfaces, so that others can ask
// for just the part they need. The tiles are read here, before onEnable() begins the start that
// places things on them.
void IsoFieldController::onCreate() {
    SceneComponentProvider::registerComponent<IsoFieldController>(this);
    SceneComponentProvider::registerComponent<IBuildableObjectProvider>(
        Ref<IBuildableObjectProvider>(this, *this));
    SceneComponentProvider::registerComponent<IGround>(Ref<IGround>(this, *this));
    if (tileMap) tiles_ = FieldTiles(tileMap->text());
    routes_.isClouded = [](TileLight tile) {
        return FogOfWarManager::hidesPersonOn({float(tile.x), float(tile.y)});
    };
    IsoLuaFunctions::registerModule();
    listen(Device::lowMemory, {this, &IsoFieldController::freeMemory});
    if (auto player = Player::data())
        listen(player->modificationsFromServerSynced, {this, &IsoFieldController::followOtherDevices});
}

void IsoFieldController::onEnable() {
    camera_ = S::di<CameraController>();
    if (camera_) camera_->onCameraPosChanged.add({this, &IsoFieldController::onCameraPosChanged});
    startSteplet(start());
}

// Otherwise a thing that is changed here later would undo what was done there.
void IsoFieldController::followOtherDevices() { startSteplet(followStoredData()); }

// Waits until nobody holds the delayed changes. start() holds them itself until the people are
// patched, so a sync that comes in meanwhile is followed only after that.
Steplet IsoFieldController::followStoredData() {
    while (D::i<DelayedChanges>()->isLocked()) co_yield nullptr;
    for (auto& [name, object] : objects_)
        if (auto thing = object.as<IsoStaticObject>()) thing->followStoredData();
}

void IsoFieldController::freeMemory() { Assets::unloadUnused(); }

// What doesn't come within some seconds is logged and left out: the player gets the island in any case.
template<class Condition> Steplet IsoFieldController::waitFor(std::string what, Condition isThere) {
    // Unscaled time, so that a slowed or halted game clock doesn't stretch the wait.
    double until = Time::unscaled() + longestWait;
    while (!isThere() && Time::unscaled() < until) co_yield nullptr;
    // Asked once more after the loop, which may also end by time: what came in the last frame
    // isn't logged as absent.
    if (!isThere()) DebugConsole::log("The island starts without " + what, LogType::Error);
}

// The order matters: objects are entered, told that the field is ready, patched as things, and
// once sites and people have loaded, patched as people. Delayed changes are held back through all
// of this.
Steplet IsoFieldController::start() {
    Lock changes;
    if (auto delayed = D::i<DelayedChanges>()) changes = delayed->lock();
    // Must come before the loop, or registerIsoObj() would put each object straight back into the
    // waiting list.
    isOpen_ = true;
    for (auto& object : std::exchange(waiting_, {}))
        if (object) registerIsoObj(object);
    // A second pass, after the last waiting object has been entered: from onFieldReady() an object
    // can look up others by name, whatever order they registered in.
    for (auto& [name, object] : objects_) object->onFieldReady();
    co_yield nullptr;
    auto patcher = IsoObjectPatcher::instance();
    patcher->patchThings(objects_);
    co_yield waitFor("building sites", [this] {
        return std::ranges::none_of(objects_, [](auto& entry) {
            auto thing = entry.second.template as<AbstractIsoStaticObject>();
            return thing && thing->isBuildingObjectLoading();
        });
    });
    // A person who is gone counts as loaded, or the wait would run to its end for nobody.
    co_yield waitFor("all people", [this] {
        return std::ranges::all_of(people_, [](auto& person) { return !person || person->isLoaded(); });
    });
    patcher->patchPeople(objects_);
    // Let go before the wait for the ground, which patches nothing and may take up to ten seconds
    // more.
    changes.release();
    co_yield waitFor("its ground", [] {
        auto map = S::di<LobbyMapController>();
        return map && map->isInitialized() && map->isVisibleLoaded();
    });
    // Reached after waits that ran out of time too, so whoever waits for isInitialized() isn't
    // left hanging.
    isInitialized_ = true;
    startSteplet(saveNowAndThen());
}

// The first save comes one full period after the start, not at once. The loop has no end of its
// own.
Steplet IsoFieldController::saveNowAndThen() {
    while (true) {
        co_yield RealSeconds{savePeriod};
        saveIsoAlives();
    }
}

// Things with a size are moved onto the origin of their tile, with their height kept, so that they
// cover whole tiles. People go to the idle manager and take no tiles here; all others are placed
// on the field.
void IsoFieldController::registerIsoObj(Ref<IsoFieldObject> object) {
    if (!isOpen_) return waiting_.push_back(std::move(object));
    if (auto iso = object->isoObject(); iso && iso->size.x > 0) { // the others stand on a point
        TileLight tile = FieldTiles::tileAt(iso->position().xy());
        iso->setPosition({float(tile.x), float(tile.y), iso->position().z});
    }
    if (auto person = object.as<IsoAlive>()) people_.push_back(person);
    // Connected before addObject() calls init(), so that a state set during init() already updates
    // the tiles.
    if (auto thing = object.as<AbstractIsoStaticObject>())
        thing->onStateChanged.add({this, &IsoFieldController::onStateChanged});
    addObject(object);
    if (auto person = object.as<IsoAlive>()) {
        if (auto idles = S::di<IIslandIdleManager>()) idles->registerCharacter(*person);
    } else {
        placeIsoObject(*object);
    }
}

// The first object of a name keeps it. A later one, or one without a name, is logged and gets no
// init().
void IsoFieldController::addObject(const Ref<IsoFieldObject>& object) {
    if (object->name.empty() || objects_.contains(object->name)) {
        DebugConsole::log(object->name.empty() ? "isoFieldObject.Name is null or empty"
                                               : "already has object with such name " + object->name,
                          LogType::Error);
        return;
    }
    // Stored before init(), so that the object can already be found by its name while it sets
    // itself up.
    objects_[object->name] = object;
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    object->init(models ? models->getModel<IsoModel>(object->name) : nullptr);
}

// Callers cast the result at once and test only the cast: an unknown name and an object of another
// kind end the same way for them.
Ref<IsoFieldObject> IsoFieldController::getIsoFieldObjectByName(const std::string& name) const {
    auto object = objects_.find(name);
    if (object != objects_.end() && object->second) return object->second;
    DebugConsole::log("Field without object: " + name);
    return {};
}

// Also called after each change of state, so a thing that stops taking tiles gives them back here.
void IsoFieldController::placeIsoObject(IsoFieldObject& object) {
    auto iso = object.isoObject();
    if (!iso) return;
    if (object.occupyTiles())
        tiles_.place(*iso);
    else
        tiles_.free(*iso);
}

void IsoFieldController::onStateChanged(StateOfISO*, StateOfISO*, Ref<AbstractIsoStaticObject> object) {
    placeIsoObject(*object);
}

// Only what is near the view keeps its pictures.
void IsoFieldController::onCameraPosChanged() {
    auto camera = camera_->playerCamera();
    Vec2 middle = camera->node()->position().xy();
    // From the middle of the view to its corner, so the circle holds the whole picture: a view of
    // 16 by 9 gives about 9.2, the root of 8² + 4.5².
    float radius = distance(middle, camera->viewportToWorld({1, 1, camera->near}).xy());
    for (auto& [name, object] : objects_) {
        auto thing = object.as<AbstractIsoStaticObject>();
        // A locked thing is left as it is: nothing is loaded for it either.
        if (!thing || thing->isUnloadingLocked()) continue;
        if (thing->isVisibleByMainCamera(middle, radius))
            thing->loadMainState();
        else
            thing->unloadUselessStates(true);
    }
}

bool IsoFieldController::changeIsoStaticObjectState(const std::string& objectName, const std::string& state) {
    auto object = getIsoFieldObjectByName(objectName).as<AbstractIsoStaticObject>();
    return object && changeIsoStaticObjectState(object, object->indexOfState(state));
}

// The one place where a state is set and saved; the versions by name and the end of a build come
// through here. When the object refuses the state, nothing is saved.
bool IsoFieldController::changeIsoStaticObjectState(Ref<AbstractIsoStaticObject> object, int stateInd) {
    if (!object || !object->setStateByInd(stateInd, true)) return false;
    if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(object, true);
    return true;
}

// Makes the state under construction the present one, without waiting for the build.
bool IsoFieldController::finalizeIsoObjectBuild(const std::string& objectName) {
    auto object = getIsoFieldObjectByName(objectName).as<AbstractIsoStaticObject>();
    return object && changeIsoStaticObjectState(object, object->buildingStateInd());
}

bool IsoFieldController::buildIsoStaticState(Ref<AbstractIsoStaticObject> object, const std::string& state,
                                             float overrideDuration,
                                             AbstractIsoStaticObject::OnBuildStarted onBuildStarted) {
    // Captures nothing, so the copy inside the callback below still works when the build starts
    // after this method has returned.
    auto save = [](const Ref<AbstractIsoStaticObject>& object) {
        if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(object, true);
    };
    // On the real start the caller's callback runs first and the save second, so that what the
    // callback changes on the object is saved too.
    bool isOrdered = object->startBuilding(
        state, overrideDuration,
        [onBuildStarted = std::move(onBuildStarted), save](Ref<AbstractIsoStaticObject> object) {
            onBuildStarted(object);
            save(object);
        });
    // A group begins to build for a while: should the game end before it is through, it goes on from here.
    if (isOrdered) save(object);
    return isOrdered;
}

// A part of a group reports here as well, but state, save and event all belong to its topmost
// parent. The event comes last: whoever hears it finds the new state.
void IsoFieldController::onIsoStaticBuildingCompleted(Ref<AbstractIsoStaticObject> object) {
    auto top = object->topParent();
    changeIsoStaticObjectState(top, object->buildingStateInd());
    notify(IsoActionEvent::buildCompleted(top->name));
}

// Takes no gold; buyRushing() is the way that pays. The build is ended before the save is
// requested, so that the save shows it ended.
void IsoFieldController::rushBuilding(const std::string& objectName) {
    auto object = getIsoFieldObjectByName(objectName).as<AbstractIsoStaticObject>();
    if (!object) return;
    object->topParent()->rushBuilding();
    if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(object->topParent(), true);
}

void IsoFieldController::showRushPopup(const std::string& objectName) {
    auto object = getIsoFieldObjectByName(objectName).as<AbstractIsoStaticObject>();
    auto popups = D::i<IPopupManager>();
    if (!popups || !object || !object->canBeRushed()) return;
    // The name is copied into the callback, which may run after this method is over, and is that
    // of the topmost parent.
    popups->openPopup(buildRushPopupName,
                      {.opened = [name = object->topParent()->name](const Ref<Popup>& popup) {
                          popup->objectiveInit({name});
                      }});
}

// The gold and the end of the build are one change of the player's data.
bool IsoFieldController::buyRushing(const std::string& objectName, int price) {
    // The checks stand in this order because payForRushing() is the first step that changes
    // anything.
    auto object = getIsoFieldObjectByName(objectName).as<AbstractIsoStaticObject>();
    if (!object || !object->canBeRushed() || !payForRushing(object, price)) return false;
    // Locked only once the purchase is accepted, and held in a member so that it outlasts this
    // call until the callback releases it.
    if (auto screen = D::i<IUILocker>()) screen_ = screen->lockGui();
    PlayerWallet::whenSaved({this, [this, object] {
                                 screen_.release();
                                 // The object may have gone while the save was under way; what was
                                 // stored with the purchase holds without it.
                                 if (object) object->topParent()->rushBuilding();
                             }});
    return true;
}

// Puts two changes into one product: the gold goes down, a price of 50 being a delta of -50, and
// the thing's stored data gets 0 as the start of its build. The thing on the field stays as it is
// until buyRushing() ends its build.
bool IsoFieldController::payForRushing(Ref<AbstractIsoStaticObject> object, int price) const {
    ProductModel product(0, "rush_" + object->name);
    product.inGameCurrencyModifications = {UDModification::createUDModification<ResourceModel>(
        Resources::goldResourceName, "count", {.delta = -price})};
    JSONNode data = object->getSaveData();
    data[IsoModelUserData::Keys::buildStartedAt] = "0";
    if (auto change = object->model()->isoUserData()->createModification(data.toString()))
        product.setModifications({change});
    return S::di<IsoSaveManager>()->requestPurchase(product);
}

// A cast across to another base, null both for an unknown name and for an object that can't be
// built. The pointer owns nothing; the field keeps the object.
IBuildableObject* IsoFieldController::getBuildableObject(const std::string& name) const {
    return dynamic_cast<IBuildableObject*>(getIsoFieldObjectByName(name).get());
}

void IsoFieldController::saveIsoAlives() {
    auto saves = S::di<IsoSaveManager>();
    for (auto& person : people_)
        if (saves && person) saves->requestObjectSaving(person, false);
}

void IsoFieldController::enableIsoAlives() {
    for (auto& person : people_)
        if (person) person->show(true);
}

void IsoFieldController::disableIsoAlives() {
    for (auto& person : people_)
        if (person) person->hide();
}

// Without the performer onStart isn't called, but onComplete is, with a null person. Callbacks
// must bear that; the one in sendTo() tests for it.
void IsoFieldController::commitActionSequence(const IsoActionSequence& sequence, IsoAlive::OnSequence onStart,
                                              IsoAlive::OnSequence onComplete) {
    if (auto person = getIsoFieldObjectByName(sequence.performerName).as<IsoAlive>())
        return person->doActionSequence(sequence, std::move(onStart), std::move(onComplete));
    DebugConsole::log("Cant find isoAlive for isoActionSequence\nIsoAlive name: " + sequence.performerName +
                          " | actionSequenceName: " + sequence.sequenceName,
                      LogType::Error);
    onComplete(nullptr, sequence);
}

void IsoFieldController::clickTileOrNothing(Vec2 point) {
    auto world = Scenes::find<IsoWorld>();
    if (!world) return;
    Vec3 iso = world->toIso(point);
    // Rounded down, not cut off: -0.3 belongs to tile -1, where a plain cast to int would give 0.
    TileLight tile{int(std::floor(iso.x)), int(std::floor(iso.y))};
    if (tiles_.isFree(tile))
        sendTo(tile);
    else
        showPointer(negativePointers_, negativePointerBlueprint, point);
}

void IsoFieldController::sendTo(TileLight tile) {
    auto idles = S::di<IIslandIdleManager>();
    if (!idles) return;
    std::string name = idles->mainCharacterName();
    // Handed over to be run once the character can be interrupted, so name and tile are copied
    // rather than referred to.
    auto go = [this, name, tile] {
        // Makes both callbacks of the walk: the one for its start marks the character busy, the
        // one for its end marks it free and saves where it has come to.
        auto markBusy = [](bool isBusy) {
            return IsoAlive::OnSequence([isBusy](Ref<IsoAlive> person, IsoActionSequence sequence) {
                if (auto idles = S::di<IIslandIdleManager>()) {
                    if (isBusy)
                        idles->markBusy(sequence.performerName, true);
                    else
                        idles->markFree(sequence.performerName);
                }
                if (auto saves = S::di<IsoSaveManager>(); saves && person && !isBusy)
                    saves->requestObjectSaving(person, true);
            });
        };
        commitActionSequence(IsoActionSequence::createMoveToTileActionSequence(name, tile.x, tile.y),
                             markBusy(true), markBusy(false));
        // Tells that the walk was ordered, not that the character has arrived.
        notify(IsoActionEvent::goTo(name, tile.x, tile.y));
    };
    // If the character can't be interrupted, no pointer appears either, as it would promise a
    // walk.
    if (!idles->tryInterrupt(name, {this, go})) return;
    // Half a tile is added to reach its middle: tile (3, 5) gives (3.5, 5.5). So the pointer shows
    // the goal of the walk and not the exact point of the tap.
    Vec2 middle = Scenes::find<IsoWorld>()->toScreen({float(tile.x) + 0.5f, float(tile.y) + 0.5f, 0});
    showPointer(wayPointers_, wayPointerBlueprint, middle);
}

void IsoFieldController::showPointer(std::deque<Ref<SceneNode>>& pointers, const Ref<SceneNode>& blueprint,
                                     Vec2 point) {
    if (!blueprint) return;
    // Pointers that have already vanished by themselves are dropped first, so that they don't
    // count towards the limit.
    std::erase_if(pointers, [](auto& pointer) { return !pointer; });
    // With two still there the oldest goes, and the new one makes two again. Both kinds have a
    // queue of their own, so they don't push each other out.
    if (pointers.size() >= mostPointers) {
        destroy(pointers.front());
        pointers.pop_front();
    }
    pointers.push_back(instantiateAt(blueprint, point));
}

}
