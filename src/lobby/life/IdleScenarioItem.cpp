/*
 * Lets somebody on the island react to how the last level ended or to a long absence. Each item
 * joins the queue of LobbyIdleScenario in onStart(). checkCondition() asks whether the item is
 * switched on, not yet answered and due by its own hasCome(), and then picks an idle into chosen_.
 * execute() plays that one and marks the occasion as answered, so checkCondition() has to come
 * first.
 */
#include "lobby/life/IdleScenarioItem.h"

#include "core/eventbus/GameEventsArgs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/Lua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "engine/libs/Script.h"
#include "engine/scene/Time.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/life/BarkCast.h"
#include "lobby/life/IsoAliveBarkSelector.h"
#include "lobby/life/IsoIdleManager.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/scenarios/Visit.h"
#include "models/catalogue/ILevelsProfile.h"

namespace game {

namespace {

// The first key marks the result of a level, the second is a stored setting that holds the id of a
// session.
constexpr const char *answered = "answered", *answeredSession = "answered_absence";

}

DESCRIBE_ENUM(IdleScenarioItem::Sign, more, lessOrEqual, equal);

DESCRIBE(IdleScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("idleItem", &IdleScenarioItem::idleItem);
    d.field("barkEvent", &IdleScenarioItem::barkEvent);
    d.field("varRequired", &IdleScenarioItem::varRequired);
    d.field("varName", &IdleScenarioItem::varName);
}
DESCRIBE(IdleScenarionItemWin) {
    d.base<IdleScenarioItem>();
    d.field("checkSign", &IdleScenarionItemWin::checkSign);
    d.field("turnsRemain", &IdleScenarionItemWin::turnsRemain);
}
DESCRIBE(IdleScenarionItemLose) {
    d.base<IdleScenarioItem>();
    d.field("losses", &IdleScenarionItemLose::losses);
}
DESCRIBE(IdleScenarioItemExit) { d.base<IdleScenarioItem>(); }
DESCRIBE(IdleScenarionItemRetention) {
    d.base<IdleScenarioItem>();
    d.field("hoursPassed", &IdleScenarionItemRetention::hoursPassed);
    d.field("checkSign", &IdleScenarionItemRetention::checkSign);
}

void IdleScenarioItem::onStart() {
    if (auto queue = S::di<LobbyIdleScenario>())
        queue->addHighPriorityScenario(Ref<AbstractScenarioItem>(this));
}

std::shared_ptr<GameEventsArgs> IdleScenarioItem::lastResult() {
    auto passer = LobbyToInGamePasser::instance();
    return passer ? passer->lastInGameResultEventArgs() : nullptr;
}

bool IdleScenarioItem::isLastResult(const std::string& eventName) {
    auto result = lastResult();
    // Without a result this is false for any event.
    return result && Script::toText(result->getArg("eventId")) == eventName;
}

bool IdleScenarioItem::isAnswered() const {
    auto result = lastResult();
    // The mark lies in the result itself and not in the item, so items that read the same result
    // share it: once one has answered, the others keep quiet. A new result starts without it.
    return result && !result->getArg(answered).isNothing();
}
void IdleScenarioItem::answer() const {
    if (auto result = lastResult()) result->setArg(answered, true);
}

bool IdleScenarioItem::isSwitchedOn() const {
    auto prefs = D::i<PersistentPrefsManager>();
    int value = prefs ? prefs->getInt(varName + "_set", -1) : -1;
    // A missing value reads as -1. So an item with varRequired runs only on a value such as 1, one
    // without it only while the value is missing or negative, and a stored 0 stops both.
    return varRequired ? value > 0 : value < 0;
}

bool IdleScenarioItem::checkCondition() {
    // The cheap questions come first, as the search below goes through all conversations of the
    // story.
    if (!isSwitchedOn() || isAnswered() || !hasCome()) return false;
    chosen_ = chosenIdle();
    return chosen_.has_value();
}

// Nothing when nobody is there who could say something.
std::optional<IdleItem> IdleScenarioItem::chosenIdle() {
    // An idle named in the item itself is taken as it is, without asking who is there.
    if (!idleItem.idleName.empty()) return idleItem;
    auto idles = S::di<IsoIdleManager>();
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    // Starts with one group for the event and no names in it; the loop fills it.
    IsoAliveBarkSelector barks{{{barkEvent, {}}}};
    std::vector<std::string> elsewhere; // who would have to come
    for (auto& bark : story->conversations) {
        auto head = [&](const char* title) { return parlivo::Field::lookupValue(bark->fields, title); };
        if (head("Kind") != "Bark" || head("Event") != barkEvent || !Lua::isTrue(head("Condition"))) continue;
        BarkCast cast(*story, *bark);
        if (cast.names.empty() || !idles || !idles->areThere(cast.names)) continue;
        std::string place = head("Place");
        // Barks whose cast is in view go straight into the group. Of the others only those without
        // a place are kept, since their people can be brought into the picture.
        if (idles->areSeen(cast.names, place))
            barks.barkGroups[0].conversationNames.push_back(bark->title);
        else if (place.empty())
            elsewhere.push_back(bark->title);
    }
    auto& names = barks.barkGroups[0].conversationNames;
    // Those out of view get their turn only if nobody in view has anything to say.
    if (names.empty()) names = elsewhere;
    if (names.empty()) return {};
    // Only with more than one to choose from, so a lone bark may come again and isn't thrown out.
    if (names.size() > 1) std::erase(names, last_); // nobody says the same twice in a row
    IdleItem idle;
    idle.idleName = barks.getRandomConversationName(barkEvent, chance_);
    // The loop kept just the title, so the cast is worked out again. It let no bark with an empty
    // cast through, which names[0] relies on.
    BarkCast cast(*story, *story->getConversation(idle.idleName));
    idle.mainCharacterName = cast.names[0];
    idle.additionalCharacterNames = {cast.names.begin() + 1, cast.names.end()};
    idle.isSpoken = cast.isSpoken;
    return idle;
}

void IdleScenarioItem::execute() {
    if (auto idles = S::di<IsoIdleManager>(); idles && chosen_) {
        idles->bringIntoPicture(chosen_->mainCharacterName);
        idles->startIdleExternal(*chosen_);
        last_ = chosen_->idleName;
    }
    // Marked even if there was no manager to play the idle, so this occasion isn't tried again.
    answer();
    // Usually the scenario is over as soon as the idle has started. Only a visit that needs
    // comfort keeps it open while people speak.
    if (!Visit::instance()->needsComfort()) return finishExecute();
    listen(Visit::instance()->returned, {this, &IdleScenarioItem::finishExecute}); // it was long ago
    startSteplet(hearOut());
}

// Waits frame by frame until nobody speaks, for 12 seconds at most. Without an idle manager it
// finishes straight away.
Steplet IdleScenarioItem::hearOut() {
    constexpr double longest = 12; // seconds; a window of the player's own may keep them waiting
    double end = Time::now() + longest;
    auto idles = S::di<IsoIdleManager>();
    while (idles && idles->isSomebodySpeaking() && Time::now() < end) co_yield nullptr;
    finishExecute();
}

bool IdleScenarionItemWin::hasCome() const {
    if (!isLastResult(LevelWon::eventName)) return false;
    auto left = Text::parse<int>(Script::toText(lastResult()->getArg("inGameResourceStepType.left")));
    // An unreadable number of turns counts as not due, even when turnsRemain is -1 and accepts any
    // number. With lessOrEqual and 3, for instance, the remaining turns are compared with 3.
    return left && (turnsRemain == -1 || compare(*left, checkSign, turnsRemain));
}

bool IdleScenarionItemLose::hasCome() const {
    auto profile = D::i<ILevelsProfile>();
    return isLastResult(LevelLost::eventName) &&
           (losses <= 1 || (profile && profile->recentLosses(losses) >= losses));
}

bool IdleScenarioItemExit::hasCome() const { return isLastResult(LevelLeft::eventName); }

// Measures from the end of the session before the last to the start of the last one, in hours with
// fractions: from 20:00 to 8:30 the next day gives 12.5. With fewer than two sessions, or before
// the profile is ready, there is nothing to measure.
std::optional<double> IdleScenarionItemRetention::hoursAway() {
    auto profile = UserProfileController::instance();
    if (!profile || !profile->isInitialized()) return {};
    auto& sessions = profile->userProfile()->sessionModels();
    if (sessions.size() < 2) return {};
    std::chrono::duration<double, std::ratio<3600>> away =
        sessions.back().startTime - sessions[sessions.size() - 2].endTime;
    return away.count();
}

bool IdleScenarionItemRetention::hasCome() const {
    // Any result of a level rules this out, so the greeting belongs to a lobby that the player
    // hasn't come to from a level.
    auto hours = lastResult() ? std::nullopt : hoursAway();
    return hours && compare(*hours, checkSign, double(hoursPassed));
}

// Kept, since the game may be closed and opened again in the same session.
bool IdleScenarionItemRetention::isAnswered() const {
    auto profile = UserProfileController::instance();
    auto prefs = D::i<PersistentPrefsManager>();
    // Whatever is missing here counts as answered, which keeps the item silent. answer() depends
    // on it, as it reads the last session and the settings without checking them.
    if (!profile || !prefs || profile->userProfile()->sessionModels().empty()) return true;
    // The stored id matches only the session that was answered, so the next one, with another id,
    // is open again.
    return prefs->getInt(answeredSession, -1) == profile->userProfile()->sessionModels().back().localID;
}
void IdleScenarionItemRetention::answer() const {
    D::i<PersistentPrefsManager>()->setInt(answeredSession,
                                           UserProfileController::profile().sessionModels().back().localID);
}

}
