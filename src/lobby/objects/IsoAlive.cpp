#include "lobby/objects/IsoAlive.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/lines/Subtitle.h"
#include "dialogue/running/ParlivoController.h"
#include "engine/base/Maths.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Tinted.h"
#include "lobby/characters/BranchAnimatorsContainer.h"
#include "lobby/characters/ShadowFollowComponent.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/SeenTiles.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

namespace {

constexpr float farthestFromTile = 3;
constexpr double fading = 0.2; // seconds
constexpr const char *walk = "walk", *run = "run", *idleLook = "Idle";

void speak(IsoAliveRig& rig, const Subtitle& subtitle) {
    bool isToPlayer = !subtitle.listenerInfo || subtitle.listenerInfo->isPlayer();
    rig.onEntry(!isToPlayer, isToPlayer);
}

}

DESCRIBE(IsoAlive) {
    d.base<IsoFieldObject>();
    d.field("rigsSettings", &IsoAlive::rigsSettings);
    d.field("pathsToRigs", &IsoAlive::pathsToRigs);
    d.field("rigContainer", &IsoAlive::rigContainer);
    d.field("rotatableBody", &IsoAlive::rotatableBody);
    d.field("posComp", &IsoAlive::posComp);
    d.field("shadow", &IsoAlive::shadow);
    d.field("branchAnimators", &IsoAlive::branchAnimators);
    d.field("baseSpeed", &IsoAlive::baseSpeed);
    d.field("runSpeed", &IsoAlive::runSpeed);
    d.field("turnDuration", &IsoAlive::turnDuration);
    d.field("rotationDelta", &IsoAlive::rotationDelta);
    d.field("halfStepAnimDuration", &IsoAlive::halfStepAnimDuration);
    d.field("idleDelayMin", &IsoAlive::idleDelayMin);
    d.field("idleDelayMax", &IsoAlive::idleDelayMax);
    d.field("idleSearchRadius", &IsoAlive::idleSearchRadius);
}

void IsoAlive::onCreate() {
    rigs_ = std::make_shared<IsoAliveRigs>(*this);
    driver_ = std::make_shared<IsoAliveDriver>(*this);
    actionComplete.add({this, [this] { actionRunner_.onActionCompleted(); }});
    IsoFieldObject::onCreate();
}

void IsoAlive::onEnable() {
    auto dialogue = ParlivoController::instance();
    if (!dialogue) return;
    if (dialogue->isConversationActive()) onConversationStarted();
    listen(dialogue->conversationStarted, {this, &IsoAlive::onConversationStarted});
    listen(dialogue->conversationEnded, {this, &IsoAlive::onConversationEnded});
    listen(dialogue->entrySpokenEvent, {this, &IsoAlive::onEntrySpoken});
}

void IsoAlive::onStart() {
    IsoFieldObject::onStart();
    auto field = S::di<IsoFieldController>();
    auto tile = field ? field->tiles().findNearest(isoPosition()) : std::nullopt;
    if (tile && distance({float(tile->x), float(tile->y)}, isoPosition()) > farthestFromTile)
        driver_->setPosition({float(tile->x), float(tile->y)});
}

// The first time their creation does all of it.
void IsoAlive::onIsoSceneEntered() {
    bool isKnown = bool(rigs_);
    node()->setActive(true);
    if (!isKnown) return;
    while (isHidden()) IsoFieldObject::show(false);
    showBody(true);
    S::di<IsoFieldController>()->registerIsoObj(this);
    onStart();
}

// Who was on the way has arrived when the player comes back.
void IsoAlive::onIsoSceneExited() {
    if (!rigs_) return;
    driver_->forceComplete();
    hardCancel();
    rigs_->stopSpawning();
    node()->setActive(false);
}

void IsoAlive::init(std::shared_ptr<IsoModel> model) {
    IsoFieldObject::init(std::move(model));
    auto data = this->model() ? this->model()->isoUserData() : nullptr;
    if (auto place = data ? data->coordinates() : std::nullopt; place && isoObject())
        isoObject()->setPosition(*place);
    node()->setActive(data && data->isCharacterActive().value_or(false));
    if (rigs_->main())
        initOnRigSpawned();
    else if (!rigsSettings.empty() || !pathsToRigs.empty())
        rigs_->initRig({this, &IsoAlive::initOnRigSpawned});
}

// What the player has built since may stand where they stood.
void IsoAlive::onFieldReady() {
    auto field = S::di<IsoFieldController>();
    if (!isCharacterEnabled() || !isoObject()) return;
    auto isUnderThing = [&](TileLight tile) {
        return std::ranges::any_of(field->objects(), [&](auto& entry) {
            auto iso = entry.second->isoObject();
            if (!iso || !entry.second->occupyTiles() || iso->size.z <= 0)
                return false; // people stand on a pier
            Vec3 way = Vec3(float(tile.x), float(tile.y), 0) - iso->position();
            return way.x >= 0 && way.y >= 0 && way.x < iso->size.x && way.y < iso->size.y;
        });
    };
    TileLight here = FieldTiles::tileAt(isoPosition());
    auto& tiles = field->tiles();
    bool isGround = tiles.has(here) && !tiles.isThicket(here);
    if (isGround && !isUnderThing(here) && !isTakenByAnother(here)) return;
    DebugConsole::log(Text::format("{0} can't stand at {1} {2} any more", name, here.x, here.y));
    stepAside();
}

void IsoAlive::stepAside() {
    if (auto free = SeenTiles(*this).nearest(isoPosition()))
        driver_->setPosition({float(free->x), float(free->y)});
}

bool IsoAlive::isTakenByAnother(TileLight tile) const {
    auto field = S::di<IsoFieldController>();
    return field && std::ranges::any_of(field->isoAlives(), [&](const Ref<IsoAlive>& other) {
               if (!other || other == this || !other->isCharacterEnabled()) return false;
               if (auto& stood = other->seat_.stoodAt()) return FieldTiles::tileAt(*stood) == tile;
               return other->driver_->target().value_or(other->getTile()) == tile;
           });
}

bool IsoAlive::isInLineAt(TileLight tile) const {
    return isTakenByAnother({tile.x + 1, tile.y + 1}) || isTakenByAnother({tile.x - 1, tile.y - 1});
}

void IsoAlive::initOnRigSpawned() {
    auto data = model() ? model()->isoUserData() : nullptr;
    if (!rigs_->main())
        DebugConsole::log("Failed to load main rig " + name, LogType::Error);
    else if (data && !rigs_->main()->setStateOrDefault(data->currentViewStateName()))
        rigs_->main()->setStateOrDefault({});
}

void IsoAlive::initNewRig() {
    showBody(!isHidden());
    if (inConversation_) currentAnimRig()->onConversationStarted();
    updateTalkingFlags();
}

TileLight IsoAlive::getTile() const {
    TileLight here = FieldTiles::tileAt(isoPosition());
    auto field = S::di<IsoFieldController>();
    return field ? field->tiles().findNearest(isoPosition()).value_or(here) : here;
}

void IsoAlive::save() {
    if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(this, true);
}

// The rest of what was to be done is forgotten, and nothing waits any more.
void IsoAlive::clearRunner() {
    actionRunner_.hardCancel();
    isActing_ = false;
}

void IsoAlive::enableCharacter(int x, int y, float angle, Action<> done) {
    driver_->flush();
    seat_.leave(true);
    driver_->setPosition({float(x), float(y)});
    if (rotatableBody) rotatableBody->setLocalEuler({0, angle, 0});
    if (!isCharacterEnabled()) alpha_ = 0;
    node()->setActive(true);
    while (isHidden()) IsoFieldObject::show(false);
    showBody(true);
    enableCharacter(std::move(done));
}

void IsoAlive::enableCharacter(Action<> done) {
    node()->setActive(true);
    if (!rigs_->main()) rigs_->initRig({this, &IsoAlive::initOnRigSpawned});
    clearRunner();
    save();
    done();
}

void IsoAlive::disableCharacter(Action<> done) {
    cancelAction({this, [this, done] {
                      node()->setActive(false);
                      save();
                      done();
                  }});
    clearRunner();
}

// Of who sits it has the place where they stood before.
StateSave IsoAlive::getCurrentState() const {
    auto iso = isoObject();
    auto& stood = seat_.stoodAt();
    return {.objectName = name,
            .position = stood ? Vec3(*stood, 0)
                        : iso ? iso->position()
                              : Vec3(),
            .rotation = {0, heading(), 0},
            .size = iso ? iso->size : Vec3(1, 1, 1),
            .enabled = isCharacterEnabled()};
}

void IsoAlive::setState(const StateSave& state, Action<> done) {
    if (state.enabled != isCharacterEnabled()) {
        if (!state.enabled) return disableCharacter(std::move(done));
        enableCharacter(int(state.position.x), int(state.position.y), state.rotation.y, std::move(done));
    }
    if (!state.enabled) return;
    if (seat_.stoodAt()) hardCancel();
    if (auto iso = isoObject()) {
        iso->setPosition(state.position);
        iso->size = state.size;
    }
    if (rotatableBody) rotatableBody->setLocalEuler(state.rotation);
}

bool IsoAlive::setState(const std::string& viewState, float duration) {
    auto rig = currentAnimRig();
    if (!rig || !rig->setState(viewState, duration)) return false;
    if (rig->currentState() && rig->currentState()->isSignificant) save();
    return true;
}

// A report counts only for its own action: not for the next one, and not twice.
Action<> IsoAlive::beginAction() {
    isActing_ = true;
    return {this, [this, self = Ref<IsoAlive>(this), number = ++actions_] {
                if (!self || number != actions_ || !std::exchange(isActing_, false)) return;
                onCompleteAction();
            }};
}

void IsoAlive::playOneShotRig(const std::string& rigName) { rigs_->play(rigName, beginAction()); }

void IsoAlive::stopOneShotRig(Action<> onComplete) {
    rigs_->restoreDefaultRig({this, [onComplete, done = beginAction()] {
                                  onComplete();
                                  done();
                              }});
}

void IsoAlive::doActionSequence(const IsoActionSequence& sequence, OnSequence onStart,
                                OnSequence onComplete) {
    if (sequence.skipEnableCheck || isCharacterEnabled())
        return actionRunner_.runActionSequence(sequence, onStart, std::move(onComplete));
    DebugConsole::log("IsoAlive is not enabled\nIsoAlive name: " + sequence.performerName +
                          " | actionSequenceName: " + sequence.sequenceName,
                      LogType::Error);
    onComplete(nullptr, sequence);
}

void IsoAlive::lookAt(Vec2 iso) { turnTo(IsoSpots::headingTo(isoPosition(), iso)); }

void IsoAlive::lookAtViewer() {
    if (headingToViewer() != heading()) turnTo(headingToViewer());
}

float IsoAlive::headingToViewer() const {
    float now = heading();
    return now < 80 ? 135 : now > 280 ? 225 : now;
}

void IsoAlive::turnTo(float heading) {
    auto rig = currentAnimRig();
    if (!isActing_ && !driver_->isWalking() && !seat() && rig && rig->isIdle())
        driver_->rotateWithAnim(heading, {});
}

bool IsoAlive::sits(const std::string& trigger) {
    return trigger == "sit" || trigger == "sit_down" || trigger == "nap";
}

void IsoAlive::doActionMove(int x, int y, const std::string& specialBool, float, float finalDirection) {
    auto done = beginAction();
    isSent_ = inConversation_;
    if (seat_.stoodAt()) seat_.leave(isForceCompleting_);
    TileLight target{x, y};
    if (!inConversation_ && isTakenByAnother(target))
        target = SeenTiles(*this).nearest({float(x), float(y)}).value_or(target);
    auto go = [this, target, specialBool, finalDirection, done, number = actions_] {
        if (isActing_ && number == actions_) driver_->walk(target, specialBool, finalDirection, done);
    };
    auto rig = currentAnimRig();
    if (!isForceCompleting_) {
        driver_->plan(target, finalDirection);
        return rig ? rig->cancel({this, go}) : go(); // who sits gets up first
    }
    driver_->setPosition({float(x), float(y)});
    driver_->setHeading(finalDirection);
    done();
}

void IsoAlive::doActionAnimate(const std::string& trigger) {
    auto done = beginAction();
    auto rig = currentAnimRig();
    if (rig && rig->isActive()) {
        sits(trigger) ? seat_.take(isForceCompleting_) : seat_.leave(isForceCompleting_);
        return rig->setActionTrigger(trigger, done);
    }
    DebugConsole::log(rig ? name + " isn't there to " + trigger : "No animator!", LogType::Error);
    done();
}

void IsoAlive::doActionTeleportOnTile(int x, int y, float direction) {
    auto done = beginAction();
    driver_->flush();
    seat_.leave(true);
    driver_->setPosition({float(x), float(y)});
    driver_->setHeading(direction);
    done();
}

void IsoAlive::doActionCancel() { cancelAction(beginAction()); }

void IsoAlive::rotateWithAnim(float heading) { driver_->rotateWithAnim(heading, beginAction()); }

void IsoAlive::setAnimBool(const std::string& name, bool value) {
    auto done = beginAction();
    if (auto rig = currentAnimRig()) rig->setBool(name, value);
    done();
}

void IsoAlive::doCrossFade(const std::string& stateName, float duration, bool isWaitAnim) {
    auto done = beginAction();
    auto rig = currentAnimRig();
    if (!rig || !rig->isActive()) return done();
    rig->startSteplet(rig->doCrossfade(stateName, duration, done, isWaitAnim));
}

void IsoAlive::doWait(float seconds) { Tween::call(node(), seconds, beginAction()); }

void IsoAlive::cancelAction(Action<> onCancel) {
    driver_->flush();
    seat_.leave(false);
    auto rig = currentAnimRig();
    if (!rig) return onCancel();
    rig->animator->setBool(walk, false);
    rig->animator->setBool(run, false);
    rig->cancel(std::move(onCancel));
}

void IsoAlive::hardCancel() {
    driver_->flush();
    seat_.leave(true);
    if (auto rig = currentAnimRig(); rig && node()->isActiveInTree()) {
        auto [idle, time] = rig->getHardCancelIdleInfo();
        rigs_->restoreDefaultRigHard();
        setState(idleLook, -1);
        currentAnimRig()->hardCancel(idle, time);
    }
    clearRunner();
}

void IsoAlive::stopFastForward() {
    driver_->isFastForward = false;
    if (auto rig = currentAnimRig()) rig->animator->setBool(run, false);
}

// With all that follows in the same sequence.
void IsoAlive::forceCompleteActions() {
    isForceCompleting_ = driver_->isForceCompleting = true;
    do {
        driver_->forceComplete();
        if (auto rig = currentAnimRig()) rig->skipAction();
        if (std::exchange(isActing_, false)) onCompleteAction();
    } while (isForceCompleting_ && isActing_);
}

void IsoAlive::stopForceCompletion() { isForceCompleting_ = driver_->isForceCompleting = false; }

void IsoAlive::onConversationStarted() {
    inConversation_ = true;
    if (auto rig = currentAnimRig()) rig->onConversationStarted();
}

void IsoAlive::onConversationEnded() {
    inConversation_ = false;
    currentSubtitle_ = nullptr;
    stopFastForward();
    stopForceCompletion();
    if (auto rig = currentAnimRig()) rig->onConversationEnded();
    unloadAllOneShotRigs();
}

void IsoAlive::onEntrySpoken(const std::shared_ptr<Subtitle>& subtitle) {
    currentSubtitle_ = subtitle;
    updateTalkingFlags();
}

void IsoAlive::updateTalkingFlags() {
    auto rig = currentAnimRig();
    if (!rig) return;
    rig->onEntry(false, false);
    if (!currentSubtitle_ || !currentSubtitle_->hasText()) return;
    auto& speaker = currentSubtitle_->speakerInfo;
    auto& entry = currentSubtitle_->dialogueEntry;
    if (!speaker || speaker->nameInDatabase != name) return;
    if (entry && entry->subtitleDelay >= 0.01f)
        startSteplet(speakLater(entry->subtitleDelay));
    else
        speak(*rig, *currentSubtitle_);
}

Steplet IsoAlive::speakLater(float delay) {
    auto subtitle = currentSubtitle_;
    co_yield Seconds{delay};
    if (auto rig = currentAnimRig(); rig && subtitle == currentSubtitle_) speak(*rig, *subtitle);
}

void IsoAlive::show(bool withAnim) {
    IsoFieldObject::show(withAnim);
    showBody(!isHidden());
}

void IsoAlive::hide() {
    IsoFieldObject::hide();
    showBody(false);
}

// Nobody vanishes in plain sight, or is there all of a sudden.
void IsoAlive::showBody(bool isShown) {
    auto setAlpha = [this](float alpha) {
        alpha_ = alpha;
        for (auto& part : node()->allInChildren<Renderer>(Inactive::Include))
            if (auto tinted = part.as<Tinted>()) tinted->setTint(tinted->tint().withAlpha(alpha));
    };
    setAlpha(alpha_);
    fade_.cancel();
    if (alpha_ != float(isShown))
        fade_ = Tween::value(node(), alpha_, isShown, fading, {this, setAlpha}).realTime();
}

JSONNode IsoAlive::getSaveData() const {
    using Keys = IsoModelUserData::Keys;
    auto data = model() ? model()->isoUserData() : nullptr;
    JSONNode all = data ? data->json() : JSONNode(JSONClass());
    if (auto rig = currentAnimRig()) {
        if (auto* look = rig->lastSignificantState())
            all[Keys::view] = look->stateName;
        else
            all.remove(Keys::view);
    }
    if (IsoModelUserData::isLobby()) {
        fillSceneSpecificUserData(all);
    } else {
        JSONNode scene = all[Scenes::activeName()];
        if (!scene.isObject()) scene = JSONClass();
        fillSceneSpecificUserData(scene);
        all[Scenes::activeName()] = scene;
    }
    return all;
}

void IsoAlive::fillSceneSpecificUserData(JSONNode& scene) const {
    using Keys = IsoModelUserData::Keys;
    Vec3 place = isoObject() ? isoObject()->position() : Vec3();
    if (auto& stood = seat_.stoodAt()) place = Vec3(*stood, 0);
    if (auto target = driver_->target()) place = Vec3(float(target->x), float(target->y), place.z);
    scene[Keys::x] = int(roundEven(place.x));
    scene[Keys::y] = int(roundEven(place.y));
    scene[Keys::z] = int(roundEven(place.z));
    scene[Keys::active] = isCharacterEnabled();
}

}
