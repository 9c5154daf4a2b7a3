/*
 * Runs the one conversation and keeps what belongs to it in conversation_. A start goes through
 * prepare(), which applies overrides, takes the locks and opens the controller without a first
 * line, then start(), which waits until idle activity has stopped, then begin(), which enters the
 * first state. It ends through onConversationEnded() when the controller reports it, or through
 * abortConversation() when a scene loads or this object goes. Both empty conversation_ with
 * release(), which puts the settings back. Alerts, Lua observers, pauses and single sequences are
 * served beside it.
 */
#include "dialogue/running/ParlivoController.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/registry/Immortal.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/Events.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ports/IConversationStage.h"
#include "dialogue/ports/IIdleManager.h"
#include "dialogue/ports/IQuestSceneManager.h"
#include "dialogue/running/BarkConversations.h"
#include "dialogue/running/ConversationControllerFactory.h"
#include "dialogue/running/ConversationViewFactory.h"
#include "dialogue/running/FreezeConversationLogger.h"
#include "dialogue/running/Overrides.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(ParlivoController) {
    d.base<Scriptlet>().implements<IDialogueController>();
    d.field("displaySettings", &ParlivoController::displaySettings);
    d.call("OnConversationTimeout", &ParlivoController::onConversationTimeout);
}

// What nobody has put beside it is made here.
template<class T> void ParlivoController::need() {
    if (!node()->get<T>()) node()->add<T>();
}

// prepare(), release() and onEntrySpoken() fetch their helpers from this node without a null
// check, so these must stand here before the first conversation. One that is already there is
// kept.
void ParlivoController::onCreate() {
    Singleton::onCreate();
    need<Immortal>();
    need<ConversationControllerFactory>();
    need<ConversationViewFactory>();
    need<BarkConversations>();
    need<FreezeConversationLogger>();
    ComponentProvider::registerComponent<IDialogueController>(this);
    listen(Localization::onLocalize, {this, &ParlivoController::onLocalize});
}

void ParlivoController::onDestroy() { abortConversation(); }

// A screen made from the template is registered, so the next call finds it instead of making
// another. Without a screen and without a template the result is null, and callers must check.
Ref<IDialogueUI> ParlivoController::dialogueUI() {
    if (auto ui = S::di<IDialogueUI>()) return ui;
    if (!displaySettings.dialogueUI) return {};
    auto ui = instantiate(displaySettings.dialogueUI)->inChildren<IDialogueUI>(Inactive::Include);
    if (ui) SceneComponentProvider::registerComponent<IDialogueUI>(ui);
    return ui;
}

// Tries the entries on a model of its own that is thrown away. The scene plays no part: a
// conversation that belongs elsewhere may be valid too.
bool ParlivoController::conversationHasValidEntry(const std::string& title) const {
    auto database = DialogueDatabaseController::instance()->masterDatabase();
    if (!database->getConversation(title)) return false;
    parlivo::ConversationModel model(database, title);
    model.isDialogueEntryValid = isDialogueEntryValid;
    return model.hasValidEntry();
}

// Otherwise the way there begins.
bool ParlivoController::isInThisScene(const std::string& title) const {
    auto scenes = D::i<IQuestSceneManager>();
    auto database = DialogueDatabaseController::instance()->masterDatabase();
    auto conversation = scenes ? database->getConversation(title) : nullptr;
    auto quest = conversation ? database->getQuest(conversation->questName) : nullptr;
    // Without a scene manager, a known conversation or a quest there is nowhere to go, so it
    // counts as here, and prepare() decides whether it can start.
    if (!quest || scenes->isThisCurrentScene(quest->questScene)) return true;
    scenes->loadScene(quest->questScene);
    return false;
}

void ParlivoController::startConversation(const std::string& title, Action<> ended,
                                          int initialDialogueEntryId, Ref<SceneNode> actor,
                                          Ref<SceneNode> conversant) {
    // Whoever was to tell it before the game was closed doesn't know that it went on by itself.
    if (std::exchange(justRestarted_, "") == title) return ended();
    if (isConversationActive())
        DebugConsole::log("Conversation " + lastConversationStarted_ +
                              " in progress, cant start conversation " + title,
                          LogType::Error);
    else if (isInThisScene(title) &&
             prepare(title, initialDialogueEntryId, std::move(actor), std::move(conversant))) {
        // Moved only after prepare() has succeeded. On a refusal it is still whole for the call at
        // the bottom, and release() can't have thrown it away.
        conversation_.ended = std::move(ended);
        return start();
    }
    ended();
}

// The conversant's settings come first, then their screen, which therefore wins over a template
// named in those settings.
void ParlivoController::applyOverrides(const Ref<SceneNode>& conversant) {
    auto settings = conversant ? conversant->inChildren<OverrideDisplaySettings>() : nullptr;
    auto screen = conversant ? conversant->inChildren<OverrideDialogueUI>() : nullptr;
    if (!settings && !screen) return;
    // The whole settings are saved before either override touches them. release() takes an empty
    // value to mean that nothing was changed.
    conversation_.originalSettings = displaySettings;
    if (settings) displaySettings = settings->displaySettings;
    if (screen && screen->ui) displaySettings.dialogueUI = screen->ui;
    // Only a screen made here becomes ownUI and is destroyed at the end; one that the scene
    // already had stays.
    if (!S::di<IDialogueUI>())
        if (auto ui = dialogueUI()) conversation_.ownUI = ui.as<Scriptlet>()->node();
}

// Overrides go first, since the screen, the model and the sequencer all depend on them. Everything
// that can refuse comes before the title is stored and the locks are taken, so a refusal has only
// the overrides to undo.
bool ParlivoController::prepare(const std::string& title, int initialDialogueEntryId, Ref<SceneNode> actor,
                                Ref<SceneNode> conversant) {
    applyOverrides(conversant);
    auto ui = dialogueUI();
    if (!ui) {
        release();
        DebugConsole::log("Parlivo: No Dialogue UI is assigned. Can't start conversation '" + title + "'.",
                          LogType::Error);
        return false;
    }
    auto model = std::make_shared<parlivo::ConversationModel>(
        DialogueDatabaseController::instance()->masterDatabase(), title, initialDialogueEntryId,
        std::move(actor), std::move(conversant));
    model->settings = displaySettings;
    model->isDialogueEntryValid = isDialogueEntryValid;
    if (!model->hasValidEntry()) {
        release();
        DebugConsole::log("Failed to start conversation (no valid entry): " + title, LogType::Error);
        return false;
    }
    lastConversationStarted_ = title;
    lastConversationStartedTime_ = TimeUtils::getUnixTimeStamp();
    // Stored before the changes are delayed: should the game end now, it starts again.
    DialogueLua::setVariable(brokenTitle, title, true);
    DialogueLua::setVariable(brokenId, initialDialogueEntryId);
    if (auto idles = S::di<IIdleManager>()) conversation_.idleLife = idles->stopIdleManager();
    auto stage = S::di<IConversationStage>();
    if (stage) conversation_.camera = stage->forbidCameraControl();
    // From here on the conversation's changes are held back until its end, or dropped if it is
    // broken off.
    if (auto delayed = D::i<DelayedChanges>()) conversation_.changes = delayed->lock();
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.add({this, &ParlivoController::abortConversation});

    conversation_.sequencer = newSequencer();
    auto view = node()->get<ConversationViewFactory>()->createConversationView();
    view->initialize(ui, S::di<IBarkConversationUI>(), conversation_.sequencer, displaySettings);
    view->entrySpoken.add({this, &ParlivoController::onEntrySpoken});
    conversation_.controller = node()->get<ConversationControllerFactory>()->createConversationController();
    // The delay matters: a controller that ends at once, as the mock does, would otherwise call
    // onConversationEnded() in here, before startConversation() has stored `ended`.
    conversation_.controller->open(model, view, displaySettings.inputSettings.alwaysForceResponseMenu,
                                   {this, &ParlivoController::onConversationEnded}, true);
    return true;
}

// Falls back to this node when there is no conversation, no actor or no place for them, so
// broadcasts always have a node to name.
Ref<SceneNode> ParlivoController::actorNode() const {
    auto actor = conversation_.controller ? conversation_.controller->actorInfo() : nullptr;
    return actor && actor->transform ? actor->transform : node();
}

// What stands below it, and those who talk.
void ParlivoController::tellAll(const std::string& message) const {
    node()->broadcast(message);
    auto model = conversation_.controller ? conversation_.controller->conversationModel() : nullptr;
    if (model) model->informParticipants(message);
}

// The handler is added before the stop is asked for, because idle activity may be over within that
// call. Until it is over, the conversation is open but silent.
void ParlivoController::start() {
    auto idles = S::di<IIdleManager>();
    if (!idles) return begin();
    idles->allIdleActivityStopped.add({this, &ParlivoController::begin});
    idles->hardStopAllIdleActivity();
}

void ParlivoController::begin() {
    // Removed first, so that idle activity stopping again later can't begin the same conversation
    // twice.
    if (auto idles = S::di<IIdleManager>())
        idles->allIdleActivityStopped.remove({this, &ParlivoController::begin});
    conversationStarted.raise();
    ConversationStarted news;
    news.conversationName = lastConversationStarted_;
    notify(news);
    node()->broadcast("OnConversationStart", actorNode());
    // One of those who were told may have closed it.
    auto controller = conversation_.controller;
    if (!controller) return;
    auto model = controller->conversationModel();
    // A controller without a model is sent to null, which means over, so `ended` is still called.
    controller->gotoState(model ? model->firstState() : nullptr);
}

// Serves the regular end, the abort and a failed start alike. conversation_ is empty afterwards,
// and the caller gets the old contents, so it decides when the locks in them are let go. A failed
// prepare() ignores the result and drops them at once.
ParlivoController::Conversation ParlivoController::release() {
    if (auto idles = S::di<IIdleManager>())
        idles->allIdleActivityStopped.remove({this, &ParlivoController::begin});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.remove({this, &ParlivoController::abortConversation});
    node()->get<FreezeConversationLogger>()->onConversationEnded();
    if (conversation_.originalSettings) displaySettings = *conversation_.originalSettings;
    if (conversation_.ownUI) destroy(conversation_.ownUI);
    return std::exchange(conversation_, {});
}

void ParlivoController::stopConversation() {
    // The local copy keeps the controller alive while close() leads to onConversationEnded(),
    // which empties conversation_.
    if (auto controller = conversation_.controller) controller->close(false);
}

// The silent close calls no handler, so `ended` isn't called and the stored title stays for
// restartBrokenConversation().
void ParlivoController::abortConversation() {
    if (!isConversationActive()) return;
    auto broken = release();
    broken.controller->close(true);
    // Comes while `broken` still holds its lock, so the delayed changes are dropped before letting
    // go of it could write them.
    if (auto delayed = D::i<DelayedChanges>()) delayed->cancel();
}

// The order counts. The actor's node is asked for while the controller is still there, and the
// stored title is cleared while changes are still delayed, so it goes out together with what the
// conversation changed.
void ParlivoController::onConversationEnded() {
    DialogueLua::setVariable(brokenTitle, ScriptNil(), true);
    DialogueLua::setVariable(brokenId, ScriptNil());
    node()->broadcast("OnConversationEnd", actorNode());
    auto over = release();
    // Copied out, since both are needed and `over` is emptied before the last of them is called.
    auto ended = over.ended;
    auto controller = over.controller;
    conversationEndedEvent.raise(controller); // what this changes belongs to the conversation
    over = {};                                // all is written now
    conversationEnded.raise();
    notify(ConversationEnded());
    luaWatchers.notifyObservers(LuaWatchFrequency::EndOfConversation);
    checkAlerts();
    // Comes last, when conversation_ is empty and the changes are written, so it may start the
    // next conversation.
    ended();
}

// True means that a title was stored, not that the conversation is running: the start may have
// been refused or may have led to another scene.
bool ParlivoController::restartBrokenConversation(Action<> ended) {
    std::string title = DialogueLua::getVariable(brokenTitle);
    if (title.empty()) return false;
    auto over = [this, title, ended = std::move(ended)] {
        bool isTold = DialogueLua::getVariable(brokenTitle).empty(); // else it waits for its scene
        // The mark is good for one start. The next startConversation() takes it away, whatever its
        // title, and ends at once if the title is the same.
        if (isTold) justRestarted_ = title;
        ended();
    };
    startConversation(title, {this, over}, DialogueLua::findVariable(brokenId).asInt());
    return true;
}

// The logger comes first, so the line is already stored on the device if something that follows
// brings the game to a halt.
void ParlivoController::onEntrySpoken(const std::shared_ptr<Subtitle>& subtitle) {
    node()->get<FreezeConversationLogger>()->onLine(subtitle, conversation_.sequencer);
    Ref<SceneNode> told = node();
    told->broadcast("OnConversationLine", subtitle);
    // `told` is the node told last. Somebody who talks to themselves is speaker and listener on
    // the same node and hears of the line once.
    for (auto& one : {subtitle->speakerInfo, subtitle->listenerInfo})
        if (one && one->transform && one->transform != std::exchange(told, one->transform))
            one->transform->broadcast("OnConversationLine", subtitle);
    luaWatchers.notifyObservers(LuaWatchFrequency::EveryDialogueEntry);
    entrySpokenEvent.raise(subtitle);
}

// Reached by name through the description above. Unless the settings end the conversation on a
// timeout, the first answer is taken for the player.
void ParlivoController::onConversationTimeout() {
    if (displaySettings.inputSettings.responseTimeoutAction == ResponseTimeoutAction::EndConversation)
        stopConversation();
    else if (auto controller = conversation_.controller)
        controller->gotoFirstResponse();
}

// Reads the settings only now, so a sequencer made during a conversation follows its overrides.
Ref<Sequencer> ParlivoController::newSequencer() {
    auto sequencer = node()->add<Sequencer>();
    sequencer->disableInternalSequencerCommands =
        displaySettings.cameraSettings.disableInternalSequencerCommands;
    return sequencer;
}

Ref<Sequencer> ParlivoController::playSequence(const std::string& sequence, Ref<SceneNode> speaker,
                                               Ref<SceneNode> listener, bool informParticipants) {
    auto sequencer = newSequencer();
    sequencer->setParticipants(std::move(speaker), std::move(listener));
    sequencer->playSequence({}, sequence, informParticipants, "CustomLaunchedSequence");
    // Nobody needs to hold on to the result: the sequencer closes itself when the sequence is
    // through. A caller keeps it only to stop it earlier.
    sequencer->finishedSequenceHandler.add({sequencer, [sequencer] { sequencer->close(); }});
    return sequencer;
}

void ParlivoController::setPortrait(const std::string& actorName, const std::string& portraitName) {
    if (!DialogueDatabaseController::instance()->masterDatabase()->getActor(actorName))
        return DebugConsole::log(
            Text::format("Parlivo: SetPortrait({0}, {1}): actor '{0}' not found.", actorName, portraitName),
            LogType::Warning);
    // The portrait is stored even when nobody talks. During a conversation the controller and the
    // screen must be told as well, since both show the present one.
    int pic = DialogueLua::setCurrentPortrait(actorName, portraitName);
    if (!conversation_.controller) return;
    conversation_.controller->setActorPortrait(actorName, pic);
    if (auto ui = dialogueUI()) ui->setActorPortrait(actorName, pic);
}

void ParlivoController::pause() {
    // Time stands still as long as pause_ holds this lock; unpause() lets it go before it tells
    // the others.
    pause_ = Time::hold(0);
    tellAll("OnParlivoPause");
}
void ParlivoController::unpause() {
    pause_.release();
    tellAll("OnParlivoUnpause");
}

void ParlivoController::onStart() {
    // With a frequency of 0 or less no steplet runs, and alerts come only at the end of a
    // conversation or when checkAlerts() is called.
    if (displaySettings.alertSettings.alertCheckFrequency > 0) startSteplet(watchAlerts());
}

// Observers are asked only in frames after some Lua has run. The flag is cleared after them, so
// Lua run by the checks themselves doesn't set off another round in the next frame.
void ParlivoController::onFrame() {
    if (!Lua::wasInvoked) return;
    luaWatchers.notifyObservers(LuaWatchFrequency::EveryUpdate);
    Lua::wasInvoked = false;
}

Steplet ParlivoController::watchAlerts() {
    for (;;) {
        // Read anew each time round, so a changed frequency counts from the next wait on.
        co_yield Seconds{displaySettings.alertSettings.alertCheckFrequency};
        checkAlerts();
    }
}

// An alert that may not be shown now stays in its variable, and onConversationEnded() looks again
// once the conversation is released.
void ParlivoController::checkAlerts() {
    if (isConversationActive() && !displaySettings.alertSettings.allowAlertsDuringConversations) return;
    std::string message = DialogueLua::getVariable("Alert");
    if (message.empty()) return;
    // Emptied before it is shown, so the next check doesn't show the same alert again.
    DialogueLua::setVariable("Alert", "");
    showAlert(message);
}

// Without a screen the message is dropped. Without a duration it stays for its reading time.
void ParlivoController::showAlert(const std::string& message, std::optional<float> duration) {
    if (auto ui = dialogueUI())
        ui->showAlert(Localization::get(message),
                      duration.value_or(displaySettings.subtitleSettings.readingTime(message)));
}

// The texts of the present state are renewed before the news goes out, so those who hear it find
// them in the new language.
void ParlivoController::onLocalize() {
    auto controller = conversation_.controller;
    if (auto state = controller ? controller->state() : nullptr)
        controller->conversationModel()->updateTexts(*state);
    languageChanged.raise();
}

}
