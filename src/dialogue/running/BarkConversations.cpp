/*
 * Runs bark conversations in two stages. startBarkConversation checks its arguments and files the
 * talk in starting_ under its title, while a steplet marks the people busy, builds the model and
 * waits as long as the talk is paused. The steplet then takes the talk out of starting_, hands
 * model and view to the factory and keeps an active controller in controllers_ until onEnded
 * removes it. Interrupting, pausing and stopping therefore deal with both collections. The node
 * must also carry a ParlivoController, a ConversationViewFactory and a
 * ConversationControllerFactory.
 */
#include "dialogue/running/BarkConversations.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/registry/SceneManagerExtended.h"
#include "dialogue/Events.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ports/IConversationActorManager.h"
#include "dialogue/ports/IIdleManager.h"
#include "dialogue/running/ConversationControllerFactory.h"
#include "dialogue/running/ConversationModel.h"
#include "dialogue/running/ConversationViewFactory.h"
#include "dialogue/running/ParlivoController.h"

namespace game {

DESCRIBE(BarkConversations) { d.base<Scriptlet>(); }

namespace {

void setBusy(const std::vector<std::string>& names, bool isBusy, bool startedByUser = false) {
    // Without an idle manager nobody is marked, and the talk goes on all the same.
    auto idles = S::di<IIdleManager>();
    if (!idles) return;
    for (auto& name : names) isBusy ? idles->markBusy(name, startedByUser) : idles->markFree(name);
}

}

void BarkConversations::onCreate() {
    listen(SceneManagerExtended::sceneLoadStarted, {this, &BarkConversations::stopAllBarkConversations});
}

void BarkConversations::startBarkConversation(const std::string& title, const std::string& actorName,
                                              const Names& additionalActorsNames, int initialDialogueEntryId,
                                              bool startedByUser) {
    if (title.empty()) return DebugConsole::log("BarkConversation title is null or empty", LogType::Error);
    if (actorName.empty())
        return DebugConsole::log("BarkConversation actor is null or empty, " + title, LogType::Error);
    // starting_ has one slot per title, so a second start would overwrite the steplet and pause
    // flag of the first. A talk that has already moved on to controllers_ doesn't block its title.
    if (starting_.contains(title))
        return DebugConsole::log("BarkConversation is already starting: " + title, LogType::Error);
    Names names{actorName};
    names.insert(names.end(), additionalActorsNames.begin(), additionalActorsNames.end());
    starting_[title] = {startSteplet(start(title, names, initialDialogueEntryId, startedByUser)), names};
}

// Title and names are taken by value because a coroutine goes on after the call that made it;
// references to the caller's strings could dangle after the first co_yield.
Steplet BarkConversations::start(std::string title, Names names, int initialDialogueEntryId,
                                 bool startedByUser) {
    setBusy(names, true, startedByUser);
    // Hands control back so that startBarkConversation can store the entry in starting_, which the
    // code below reads and erases by title.
    co_yield nullptr;
    auto model = std::make_shared<parlivo::ConversationModel>(
        DialogueDatabaseController::instance()->masterDatabase(), title, initialDialogueEntryId);
    auto ui = S::di<IBarkConversationUI>();
    if (!ui || !model->hasValidEntry()) {
        DebugConsole::log(ui ? "Idle : " + title + " has no valid entry."
                             : "Parlivo: No barkConversationUI is assigned. Can't start bark '" + title +
                                   "'.",
                          LogType::Error);
        // Undoes what was done so far: the people are free again and the title can be started
        // anew.
        setBusy(names, false);
        starting_.erase(title);
        co_return;
    }
    // Waits at least one step more, and then until the entry is no longer paused. at() needs the
    // title in the map; the code elsewhere that removes it also stops this steplet.
    do {
        co_yield nullptr;
    } while (starting_.at(title).isPaused);
    auto& settings = node()->get<ParlivoController>()->displaySettings;
    auto view = node()->get<ConversationViewFactory>()->createBarkConversationView();
    // There is no dialogue UI here, just the bark UI, and each talk adds a Sequencer of its own.
    // The view keeps the address of settings, so they must outlive it.
    view->initialize(nullptr, ui, node()->add<Sequencer>(), settings);
    starting_.erase(title);
    // Splits the names again: from {A, B, C}, A becomes the actor and {B, C} the additional
    // actors.
    BarkConversationStart begin{model,
                                view,
                                settings.inputSettings.alwaysForceResponseMenu,
                                {this, &BarkConversations::onEnded},
                                names[0],
                                Names(names.begin() + 1, names.end()),
                                startedByUser};
    auto factory = node()->get<ConversationControllerFactory>();
    auto controller = factory->createBarkConversationController(std::move(begin));
    // The talk may be over by the time the factory returns. Storing it then would keep isAnyActive
    // true.
    if (controller && controller->isActive()) controllers_.push_back(controller);
}

void BarkConversations::stop(const Starting& one) {
    stopSteplet(one.steplet);
    setBusy(one.names, false);
}

void BarkConversations::onEnded(const Controller& controller) {
    std::erase(controllers_, controller);
    Names names = controller->additionalActorsNames();
    names.push_back(controller->actorName());
    if (auto actors = S::di<IConversationActorManager>())
        for (auto& name : names) actors->onEndBarkConversation(name);
    notify(BarkConversationEnded());
}

bool BarkConversations::tryInterruptBarkConversation(const std::string& characterName) {
    // A talk that is still starting is dropped outright, which frees all its people and not just
    // this one.
    auto starting = std::ranges::find_if(
        starting_, [&](auto& one) { return std::ranges::count(one.second.names, characterName) > 0; });
    if (starting != starting_.end()) {
        stop(starting->second);
        starting_.erase(starting);
        return true;
    }
    auto found = std::ranges::find_if(controllers_, [&](const Controller& one) {
        return one->actorName() == characterName ||
               std::ranges::count(one->additionalActorsNames(), characterName) > 0;
    });
    // Someone who is in no talk counts as free. Otherwise the controller decides; the copied
    // pointer keeps it alive if onEnded removes it from controllers_ during the call.
    return found == controllers_.end() || Controller(*found)->tryInterrupt();
}

void BarkConversations::pauseAllBarkConversations() {
    for (auto& [title, one] : starting_) one.isPaused = true;
    // Loops over a copy, since a call may end a talk and onEnded would then change controllers_
    // under the loop.
    for (auto& controller : std::vector(controllers_)) controller->pauseBarkConversation();
}
void BarkConversations::resumeAllBarkConversations() {
    for (auto& [title, one] : starting_) one.isPaused = false;
    for (auto& controller : std::vector(controllers_)) controller->resumeBarkConversation();
}
void BarkConversations::stopAllBarkConversations() {
    // starting_ is emptied before the first stop, so the loop runs over a map that no other method
    // can reach.
    for (auto& [title, one] : std::exchange(starting_, {})) stop(one);
    for (auto& controller : std::vector(controllers_)) controller->closeAndResetCharacters();
}

}
