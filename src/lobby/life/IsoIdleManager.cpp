#include "lobby/life/IsoIdleManager.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IDayTime.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/BarkConversations.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/running/ParlivoController.h"
#include "dialogue/sequencer/SequencerCommandTextInput.h"
#include "engine/draw/IsoWorld.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/camera/CameraController.h"
#include "lobby/characters/DynamicIdleContainer.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/life/DustyWay.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSpots.h"
#include "lobby/objects/SeenTiles.h"
#include "lobby/ports/ILobbyStory.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

constexpr double budget = 0.0005;  // seconds of a frame for the search
constexpr float beforeWork = 0.3f; // seconds of rest
constexpr double beforeTalk = 0.6; // after a popup: something may begin that silences them
constexpr float seatedAfterTalk = 120;
constexpr Vec2 betweenRises{5, 10}; // seconds
constexpr const char* popupBesidePeople = SequencerCommandTextInput::popupName;

bool isAnythingBuilt() {
    auto field = S::di<IsoFieldController>();
    return field && std::ranges::any_of(field->objects(), [](auto& entry) {
               auto thing = entry.second.template as<AbstractIsoStaticObject>();
               return thing && thing->canBeRushed();
           });
}

// A bubble has room there between the signs at the edges.
bool isWellSeen(Vec2 place) {
    constexpr float left = 0.2f, right = 0.17f, below = 0.13f, above = 0.25f; // of the height
    auto camera = S::di<CameraController>();
    if (!camera) return true;
    Bounds seen = camera->viewBox();
    Vec2 min = seen.min.xy(), max = seen.max.xy();
    float height = max.y - min.y;
    return place.x > min.x + left * height && place.x < max.x - right * height &&
           place.y > min.y + below * height && place.y < max.y - above * height;
}

bool isNight() {
    auto time = S::di<IDayTime>();
    return time && !time->isDay();
}

constexpr std::chrono::minutes heard{5}; // what belongs to a time of the day begins up to so long after it

bool hasStruck(int minute, std::chrono::minutes ahead = {}) {
    using namespace std::chrono;
    DateTime now = DateTimeProvider::now();
    auto since = now - floor<days>(now) - minutes(minute);
    return since >= -ahead && since < heard;
}

std::string keyOf(const IdleItem& idle) {
    return idle.mainCharacterName + " " + idle.idleName + " " + idle.place;
}

// "Idle: 83.2 s, captain and ilka, full_sail at bench"
void logIdle(const IdleItem& idle) {
    std::string who = idle.mainCharacterName, place = idle.place;
    for (auto& name : idle.additionalCharacterNames) who += " and " + name;
    auto field = S::di<IsoFieldController>();
    auto person = field ? field->getIsoFieldObjectByName(idle.mainCharacterName) : nullptr;
    if (place.empty() && person) {
        TileLight tile = FieldTiles::tileAt(person->isoPosition());
        place = Text::format("{0} {1}", tile.x, tile.y);
    }
    std::string seconds = std::to_string(Time::now());
    DebugConsole::log("Idle: " + seconds.substr(0, seconds.find('.') + 2) + " s, " + who + ", " +
                      idle.idleName + " at " + place);
}

Ref<BarkConversations> barks() {
    auto dialogue = ParlivoController::instance();
    return dialogue ? dialogue->node()->get<BarkConversations>() : nullptr;
}

}

DESCRIBE(IsoIdleManager) {
    d.base<Scriptlet>().implements<IIslandIdleManager>();
    d.field("mainCharacterName", &IsoIdleManager::mainCharacter);
    d.field("minTimeBetweenUserInteractions", &IsoIdleManager::minTimeBetweenUserInteractions);
}

void IsoIdleManager::onCreate() {
    SceneComponentProvider::registerComponent<IsoIdleManager>(this);
    untilInit_ = stops_.lock();
}

void IsoIdleManager::init() {
    untilInit_.release();
    auto popups = D::i<IPopupManager>();
    if (!popups) return;
    listen(popups->openPopupStarted, {this, &IsoIdleManager::onPopupOpens});
    listen(popups->openPopupFailed, {this, &IsoIdleManager::onPopupGone});
    listen(popups->closePopupStarted, {this, &IsoIdleManager::onPopupGone});
    if (popups->isPopupOpenedOrOpening()) onPopupOpens({});
    untilRise_ = chance_.range(betweenRises.x, betweenRises.y);
}

const IsoIdleManager::CharacterInfo* IsoIdleManager::find(const std::string& name) const {
    for (auto& info : characters_)
        if (info.character && info.character->name == name) return &info;
    return nullptr;
}
IsoIdleManager::CharacterInfo* IsoIdleManager::find(const std::string& name) {
    return const_cast<CharacterInfo*>(std::as_const(*this).find(name));
}

Ref<IsoAlive> IsoIdleManager::mainCharacterPerson() const {
    auto* info = find(mainCharacter);
    return info ? info->character : nullptr;
}

void IsoIdleManager::setRandomIdleTimer(CharacterInfo& info) {
    info.idleTimer = chance_.range(info.character->idleDelayMin, info.character->idleDelayMax);
}

void IsoIdleManager::registerCharacter(IsoAlive& character) {
    characters_.push_back({.character = &character, .userInteractionTimer = minTimeBetweenUserInteractions});
    setRandomIdleTimer(characters_.back());
}

void IsoIdleManager::registerIdleObject(IsoIdleObject& place) {
    auto object = Ref<IsoIdleObject>(&place).as<IsoFieldObject>();
    if (object && std::ranges::find(idleObjects_, object) == idleObjects_.end())
        idleObjects_.push_back(object);
}

void IsoIdleManager::markBusy(const std::string& characterName, bool isUserInteraction) {
    auto* info = find(characterName);
    if (!info) return;
    info->isBusy = true;
    if (isUserInteraction) info->userInteractionTimer = minTimeBetweenUserInteractions;
}

void IsoIdleManager::markFree(const std::string& characterName) {
    auto* info = find(characterName);
    if (!info) return;
    info->isSpeaking = false;
    if (!std::exchange(info->isBusy, false))
        return DebugConsole::log(characterName + " is already free", LogType::Error);
    setRandomIdleTimer(*info);
}

bool IsoIdleManager::isCharacterBusy(const std::string& characterName) const {
    auto* info = find(characterName);
    return info && (info->isBusy || !info->character->isCharacterEnabled());
}

void IsoIdleManager::onFrame() {
    if (DialogueManager::isConversationActive()) untilRise_ = seatedAfterTalk;
    if (!isActive()) return;
    letSomebodyRise();
    auto delta = float(Time::delta());
    bool isWorkWaiting = isAnythingBuilt();
    for (auto& info : characters_) {
        info.userInteractionTimer -= delta;
        if (info.isBusy) continue;
        info.idleTimer -= delta;
        if (isWorkWaiting) info.idleTimer = std::min(info.idleTimer, beforeWork);
    }
    bool isTalkDue = DialogueManager::isConversationActive() || ILobbyStory::instance()->isAboutToSpeak();
    if (isTalkDue || search_.isRunning() || idleObjects_.empty()) return;
    for (auto& info : characters_)
        if (!info.isBusy && info.idleTimer <= 0 && canBeStopped(info)) {
            searching_ = info.character;
            search_ = startSteplet(search(info.character));
            return;
        }
}

// One after the other, so that a table doesn't empty at a blow. Who has to ring the bell is the first.
void IsoIdleManager::letSomebodyRise() {
    untilRise_ -= float(Time::delta());
    if (untilRise_ > 0) return;
    auto sits = [](const CharacterInfo& info) {
        return info.character && info.character->isCharacterEnabled() &&
               info.character->hasSavedAnimation().value_or(false);
    };
    auto due = idleOfTheHour();
    auto sitter = std::ranges::find_if(characters_, [&](const CharacterInfo& info) {
        return sits(info) && due && info.character->name == due->mainCharacterName;
    });
    if (sitter == characters_.end()) sitter = std::ranges::find_if(characters_, sits);
    if (sitter == characters_.end()) return;
    untilRise_ = chance_.range(betweenRises.x, betweenRises.y);
    interrupt(sitter->character->name, {});
}

Steplet IsoIdleManager::search(Ref<IsoAlive> character) {
    Stopwatch timer;
    std::string name = character->name;
    Idles idles;
    for (auto& place : std::vector(idleObjects_)) {
        if (timer.seconds() >= budget) {
            co_yield nullptr;
            timer.restart();
        }
        auto container = place ? place->idleContainer() : nullptr;
        if (!container || !character || !place->isInteractableByIdle()) continue;
        bool isNear = character->isoDistanceTo(place->isoPosition()) <= float(character->idleSearchRadius);
        for (auto& idle : container->itemsOf(name)) {
            idle->tryResetPriority();
            if ((isNear || idle->minute) && isOffered(*idle) && canBeHeard(*idle) &&
                (idle->isWork || (idle->currentPriority > 0 && !isRecent(*idle))))
                idles.push_back(idle);
        }
    }
    if (std::ranges::any_of(idles, &IdleItem::isWork))
        std::erase_if(idles, [](auto& idle) { return !idle->isWork; });
    if (std::ranges::any_of(idles, [](auto& idle) { return idle->minute.has_value(); }))
        std::erase_if(idles, [](auto& idle) { return !idle->minute; });
    co_yield nullptr;
    if (idles.empty()) stroll(name);
    startRandomIdle(idles, false);
    co_yield EndOfFrame{};
}

// Nobody does the same thing at the same place twice within some minutes.
bool IsoIdleManager::isRecent(const IdleItem& idle) const {
    double longEnough = idle.minute ? 60.0 * heard.count() : 125; // seconds
    auto done = doneAt_.find(keyOf(idle));
    return done != doneAt_.end() && Time::now() - done->second < longEnough;
}

void IsoIdleManager::stroll(const std::string& name) {
    constexpr float farthest = 4; // tiles
    auto* info = find(name);
    auto field = S::di<IsoFieldController>();
    if (!info || !field) return;
    auto person = info->character;
    Vec2 way(chance_.range(-farthest, farthest), chance_.range(-farthest, farthest));
    IdleItem idle;
    idle.idleName = "stroll";
    idle.mainCharacterName = name;
    SeenTiles seen(*person);
    auto tile = field->tiles().findNearest(person->isoPosition() + way, [&](TileLight tile) {
        idle.place = Text::format("{0} {1}", tile.x, tile.y);
        return field->tiles().isFree(tile) && !person->isTakenByAnother(tile) && !person->isInLineAt(tile) &&
               seen.hiddenAt({float(tile.x), float(tile.y)}) < 0.5f && !(tile == person->getTile()) &&
               !isRecent(idle) && !FogOfWarManager::hidesPersonOn({float(tile.x), float(tile.y)});
    });
    if (!tile) {
        DebugConsole::log("GD exception: iso alive has run out of idles " + name, LogType::Error);
        return setRandomIdleTimer(*info);
    }
    doneAt_[keyOf(idle)] = Time::now();
    logIdle(idle);
    markBusy(name, false);
    auto sequence = IsoActionSequence::createMoveToTileActionSequence(name, tile->x, tile->y);
    sequence.actions.push_back({.actionType = IsoActionType::Animate, .trigger = "look_out"});
    person->doActionSequence(
        sequence, {},
        {this, [this, name](const Ref<IsoAlive>&, const IsoActionSequence&) { markFree(name); }});
}

void IsoIdleManager::stopCurrentIdleSearch() {
    if (search_) stopSteplet(std::exchange(search_, {}));
    searching_ = {};
}

bool IsoIdleManager::isOffered(const IdleItem& idle) const {
    if (idle.isByNight && *idle.isByNight != isNight()) return false;
    if (idle.minute && !hasStruck(*idle.minute)) return false;
    return idle.startCondition != IdleItem::StartCondition::EverybodyIsFree ||
           std::ranges::none_of(idle.additionalCharacterNames, [this](auto& name) {
               auto* info = find(name);
               return !info || isCharacterBusy(name) || info->character->isSent();
           });
}

// What is said is for the player, who can read one bubble at a time.
bool IsoIdleManager::canBeHeard(const IdleItem& idle) const {
    if (!idle.isSpoken) return true;
    std::vector<std::string> names = idle.additionalCharacterNames;
    names.push_back(idle.mainCharacterName);
    return !isSomebodySpeaking() && areSeen(names, idle.place);
}

void IsoIdleManager::startRandomIdle(const Idles& idles, bool startedByUser) {
    if (idles.empty()) return;
    // What fits the night is heard more often then.
    auto weight = [night = isNight()](const IdleItem& idle) {
        return idle.priority * (night && idle.isByNight ? 3 : 1);
    };
    int sum = 0;
    for (auto& idle : idles) sum += weight(*idle);
    int chosen = chance_.range(0, sum);
    for (auto& idle : idles)
        if ((chosen -= weight(*idle)) < 0 || idle == idles.back()) return startIdle(*idle, startedByUser);
}

void IsoIdleManager::startIdle(IdleItem& idle, bool startedByUser) {
    idle.setOnCooldown();
    startIdleExternal(idle);
    if (auto* info = find(idle.mainCharacterName); info && startedByUser)
        info->userInteractionTimer = minTimeBetweenUserInteractions;
}

void IsoIdleManager::startIdleExternal(const IdleItem& idle) {
    auto talks = barks();
    if (!talks) return;
    std::vector<std::string> names = idle.additionalCharacterNames;
    names.push_back(idle.mainCharacterName);
    for (auto& name : names) {
        if (searching_ && searching_->name == name) stopCurrentIdleSearch();
        talks->tryInterruptBarkConversation(name);
        if (auto* info = find(name)) info->isSpeaking = idle.isSpoken;
    }
    doneAt_[keyOf(idle)] = Time::now();
    logIdle(idle);
    talks->startBarkConversation(idle.idleName, idle.mainCharacterName, idle.additionalCharacterNames);
}

bool IsoIdleManager::areThere(const std::vector<std::string>& characterNames) const {
    return std::ranges::all_of(characterNames, [this](auto& name) {
        auto* info = find(name);
        return info && info->character->isCharacterEnabled();
    });
}

bool IsoIdleManager::areSeen(const std::vector<std::string>& characterNames, const std::string& place) const {
    auto field = S::di<IsoFieldController>();
    auto thing = place.empty() || !field ? nullptr : field->getIsoFieldObjectByName(place);
    return (!thing || isWellSeen(thing->focusTransform()->position().xy())) &&
           std::ranges::all_of(characterNames, [this](auto& name) {
               auto* info = find(name);
               return info && isWellSeen(info->character->node()->position().xy());
           });
}

void IsoIdleManager::bringIntoPicture(const std::string& characterName) {
    auto* info = find(characterName);
    auto world = Scenes::find<IsoWorld>();
    auto field = S::di<IsoFieldController>();
    auto camera = S::di<CameraController>();
    if (!info || !world || !field || !camera || areSeen({characterName}, {})) return;
    auto& person = info->character;
    auto isInPicture = [&](TileLight tile) {
        return isWellSeen(world->toScreen(Vec3(float(tile.x), float(tile.y), 0)));
    };
    Vec2 middle = world->toIso(camera->viewBox().centre().xy()).xy();
    auto tile = SeenTiles(*person).nearest(middle, isInPicture);
    if (!tile) return;
    DustyWay::raiseDust(person->isoPosition());
    person->enableCharacter(tile->x, tile->y, person->headingToViewer(), {});
    DustyWay::raiseDust(person->isoPosition());
}

// What comes first of all that belongs to this time of the day.
std::shared_ptr<IdleItem> IsoIdleManager::idleOfTheHour() const {
    constexpr std::chrono::minutes soon{1};
    std::shared_ptr<IdleItem> first;
    for (auto& place : idleObjects_)
        for (auto& info : characters_) {
            auto container = place ? place->idleContainer() : nullptr;
            if (!container || !info.character || !info.character->isCharacterEnabled()) continue;
            for (auto& idle : container->itemsOf(info.character->name))
                if (idle->minute && hasStruck(*idle->minute, soon) && !isRecent(*idle) &&
                    (!first || *idle->minute < *first->minute))
                    first = idle;
        }
    return first;
}

Ref<IsoFieldObject> IsoIdleManager::placeOfTheHour() const {
    auto idle = idleOfTheHour();
    auto field = S::di<IsoFieldController>();
    return idle && field ? field->getIsoFieldObjectByName(idle->place) : nullptr;
}

void IsoIdleManager::tryStartIdleOnUserClick(IsoIdleObject& place) {
    auto* info = find(mainCharacter);
    auto container = place.idleContainer();
    if (!info || !container || info->userInteractionTimer > 0) return;
    Idles idles;
    for (auto& idle : container->itemsOf(mainCharacter))
        if (isOffered(*idle)) idles.push_back(idle);
    tryInterrupt(mainCharacter,
                 {this, [this, idles, place = Ref<IsoIdleObject>(&place).as<IsoFieldObject>()] {
                      idles.empty() ? sendTo(place) : startRandomIdle(idles, true);
                  }});
}

// There is nothing to do, but the player wants to see them there.
void IsoIdleManager::sendTo(const Ref<IsoFieldObject>& place) {
    auto person = mainCharacterPerson();
    auto spot = place && person ? IsoSpots::freeSpotAt(*place, *person) : std::nullopt;
    if (!spot) return;
    markBusy(mainCharacter, true);
    person->doActionSequence(
        spot->way(mainCharacter, place->name, {}), {},
        {this, [this](const Ref<IsoAlive>&, const IsoActionSequence&) { markFree(mainCharacter); }});
}

bool IsoIdleManager::tryInterrupt(const std::string& characterName, Action<> onInterrupted) {
    auto* info = find(characterName);
    if (!info) {
        onInterrupted();
        return true;
    }
    if (info->userInteractionTimer > 0) return false;
    if (searching_ == info->character) stopCurrentIdleSearch();
    bool isPending = bool(info->onInterrupted);
    if (auto talks = barks(); !isPending && talks && !talks->tryInterruptBarkConversation(characterName))
        return false;
    info->onInterrupted = std::move(onInterrupted);
    if (isPending) return true;
    info->character->cancelAction({this, [this, characterName] {
                                       auto* info = find(characterName);
                                       if (!info) return;
                                       info->character->hardCancel();
                                       std::exchange(info->onInterrupted, {})();
                                   }});
    return true;
}

void IsoIdleManager::interrupt(const std::string& characterName, Action<> onStanding) {
    auto* info = find(characterName);
    if (!info) return onStanding();
    if (searching_ == info->character) stopCurrentIdleSearch();
    if (auto talks = barks()) talks->tryInterruptBarkConversation(characterName);
    info->isBusy = true;
    info->character->cancelAction({this, [this, characterName, onStanding] {
                                       markFree(characterName);
                                       onStanding();
                                   }});
}

// Who was left in a pose by the story stays in it, and who was sent somewhere arrives there.
bool IsoIdleManager::canBeStopped(const CharacterInfo& info) {
    auto& person = info.character;
    return person && person->isCharacterEnabled() && !person->isSent() &&
           !person->hasSavedAnimation().value_or(false);
}

void IsoIdleManager::hardStopAllIdleActivity() {
    if (auto talks = barks()) talks->stopAllBarkConversations();
    if (std::exchange(isStopping_, true)) return;
    stoppingCharacters_.clear();
    for (auto& info : characters_) {
        if (!canBeStopped(info)) continue;
        info.onInterrupted = {};
        info.character->hardCancel();
        if (info.isBusy) markFree(info.character->name);
    }
    stopped();
}

void IsoIdleManager::softStopAllIdleActivity() {
    if (auto talks = barks()) talks->stopAllBarkConversations();
    if (std::exchange(isStopping_, true)) return;
    for (auto& info : characters_)
        if (canBeStopped(info)) stoppingCharacters_.insert(info.character->name);
    if (stoppingCharacters_.empty()) return stopped();
    for (auto& name : std::set(stoppingCharacters_)) {
        auto* info = find(name);
        auto person = info->character;
        info->onInterrupted = {};
        if (info->isBusy) markFree(name);
        person->clearCurrentActionSequence();
        person->cancelAction({this, [this, person, name] {
                                  person->stopOneShotRig({this, [this, name] {
                                                              if (stoppingCharacters_.erase(name) &&
                                                                  stoppingCharacters_.empty())
                                                                  stopped();
                                                          }});
                              }});
    }
}

void IsoIdleManager::stopped() {
    Tween::call({}, 0,
                {this,
                 [this] {
                     isStopping_ = false;
                     allIdleActivityStopped.raise();
                 }})
        .realTime();
}

void IsoIdleManager::onPopupOpens(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    if (popup_ || (field && name == field->buildRushPopupName))
        return; // below that one they are seen at work
    resume_.stop();
    stopCurrentIdleSearch();
    popup_ = stops_.lock();
    for (auto& info : characters_)
        if (info.character) info.character->pauseActionRunner();
    if (auto talks = barks()) talks->pauseAllBarkConversations();
    bool wereHidden = areHidden_; // for another popup that has just gone
    areHidden_ = field && name != popupBesidePeople;
    if (field && areHidden_ != wereHidden) areHidden_ ? field->disableIsoAlives() : field->enableIsoAlives();
}

void IsoIdleManager::onPopupGone() {
    if (popup_ && !resume_.isRunning()) resume_ = startSteplet(resume());
}

Steplet IsoIdleManager::resume() {
    auto popups = D::i<IPopupManager>();
    while (popups->isPopupOpenedOrOpening()) co_yield nullptr;
    popup_.release();
    for (auto& info : characters_)
        if (info.character) info.character->resumeActionRunner();
    co_yield nullptr;
    co_yield nullptr;
    if (popup_) co_return; // the next one has come
    auto field = S::di<IsoFieldController>();
    if (field && std::exchange(areHidden_, false)) field->enableIsoAlives();
    co_yield Seconds{beforeTalk};
    if (auto talks = barks(); talks && !popup_) talks->resumeAllBarkConversations();
}

}
