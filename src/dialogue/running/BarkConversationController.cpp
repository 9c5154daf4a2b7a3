/*
 * Runs a conversation in bubbles on top of the general controller. It is opened first, then the
 * actors are freed, and each reports back when idle; once none is outstanding, the first state is
 * entered. After each line the next NPC line is drawn by chance. A null state therefore means that
 * the actors are still gathering, which starting, pausing and interrupting all rely on. The
 * variant for the island's people has a manager bring them together and passes each spoken line on
 * to it.
 */
#include "dialogue/running/BarkConversationController.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/Events.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ports/IConversationActorManager.h"
#include "dialogue/running/BarkConversationView.h"
#include "dialogue/running/ConversationModel.h"

namespace game {

void BarkConversationController::begin(BarkConversationStart start) {
    start_ = std::move(start);
    open(start_.model, start_.view, start_.alwaysForceResponseMenu, {}, true);
    start_.view->entrySpoken.add({this, &BarkConversationController::onEntrySpoken});
    // Set before freeActors(), since actors may report back within that very call.
    busyActors_ = int(allActors().size());
    freeActors();
}

std::vector<std::string> BarkConversationController::allActors() const {
    std::vector<std::string> names{start_.actorName};
    names.insert(names.end(), start_.additionalActorsNames.begin(), start_.additionalActorsNames.end());
    return names;
}

void BarkConversationController::freeActors() {
    // Nobody has to be waited for here, so each actor is reported at once; the last report starts
    // the conversation.
    for (size_t i = allActors().size(); i > 0; --i) onActorIdle();
}

// Expects one call for each actor: the start waits until the count is down to zero.
void BarkConversationController::onActorIdle() {
    busyActors_--;
    tryToStart();
}

void BarkConversationController::tryToStart() {
    // Called after each arrival and after a pause; the test of state() keeps a running
    // conversation from starting over.
    if (isPaused_ || busyActors_ > 0 || !isActive() || state()) return;
    IdleStarted news;
    news.idleEventType = start_.startedByUser ? "StartedByUser" : "StartedByCharacter";
    news.conversationName = start_.model->conversationName();
    news.actorName = start_.actorName;
    gotoState(start_.model->firstState());
    notify(news);
}

void BarkConversationController::onFinishedSubtitle() {
    auto state = this->state();
    if (!state) return close(false);
    // The responses are worked out anew after the line, before one of them is chosen.
    conversationModel()->updateResponses(*state);
    auto& next = state->npcResponses;
    // Of several NPC lines one is drawn at random; only without any does the base class decide how
    // to go on.
    if (!next.empty())
        return gotoState(conversationModel()->getState(
            next[size_t(chance_.range(0, int(next.size())))]->destinationEntry));
    if (state->hasPCResponses() && !autoResponse())
        DebugConsole::log("Responces not implemented", LogType::Error);
    ConversationController::onFinishedSubtitle();
}

bool BarkConversationController::tryInterrupt() {
    if (!state()) { // they are on their way
        closeAndResetCharacters();
        return true;
    }
    if (!state()->subtitle->dialogueEntry->canBeInterrupted) {
        DebugConsole::log("IMPLEMENT ME bark interruption fail action", LogType::Warning);
        return false;
    }
    close(false);
    return true;
}

void BarkConversationController::pauseBarkConversation() {
    // A second pause has no effect. The flag also holds back the start when the last actor arrives
    // during the pause.
    if (std::exchange(isPaused_, true)) return;
    if (auto view = start_.view.as<BarkConversationView>(); view && state()) view->pauseBarkConversation();
}

void BarkConversationController::resumeBarkConversation() {
    if (!std::exchange(isPaused_, false)) return;
    if (auto view = start_.view.as<BarkConversationView>(); view && state()) view->resumeBarkConversation();
    // If all actors arrived during the pause, no further report would come to start it.
    tryToStart();
}

void BarkConversationController::doEndConversationCallback() {
    // shared_from_this() requires that a shared_ptr owns this controller.
    start_.ended(std::dynamic_pointer_cast<IBarkConversationController>(shared_from_this()));
}

void FMBarkConversationController::freeActors() {
    auto people = S::di<IConversationActorManager>();
    auto bark = DialogueDatabaseController::instance()->masterDatabase()->getConversation(
        beginning().model->conversationName());
    std::string place = bark ? parlivo::Field::lookupValue(bark->fields, "Place") : "", first = actorName();
    bool isNews = bark && !parlivo::Field::lookupValue(bark->fields, "Event").empty(); // that can't wait
    for (auto& name : allActors()) {
        // With a Place everybody goes there. Without one the others come to the first actor, whose
        // own goal is empty, so they stay; with an Event all stay where they are.
        std::string goal = place.empty() && name != first && !isNews ? first : place;
        if (people && people->prepare(name, goal, {this, &FMBarkConversationController::onActorIdle}))
            continue;
        DebugConsole::log("Failed to get IsoAlive " + name, LogType::Error);
        // An actor who can't be prepared counts as idle, or the conversation would wait for them
        // for ever.
        onActorIdle();
    }
}

void FMBarkConversationController::onEntrySpoken(const std::shared_ptr<Subtitle>& subtitle) {
    if (auto people = S::di<IConversationActorManager>()) people->onLine(subtitle);
}

void FMBarkConversationController::closeAndResetCharacters() {
    // The conversation is closed first, and only then are its people told to drop their actions.
    BarkConversationController::closeAndResetCharacters();
    auto people = S::di<IConversationActorManager>();
    if (!people) return;
    for (auto& name : allActors())
        if (!people->resetActions(name)) DebugConsole::log("There is no isoAlive " + name, LogType::Error);
}

}
