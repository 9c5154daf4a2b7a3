/*
 * Runs the main conversation from its start to its end. startConversation has prepare gather the
 * locks, view, sequencer and controller in conversation_, then start waits for idle activity to
 * stop before begin goes to the first state. Both onConversationEnded and abortConversation take
 * everything out through release; the first reports the end, the second cancels the changes that
 * were held back.
 */
#include "story/dialogue/running/ParlivoController.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/registry/Immortal.h"
#include "core/registry/SceneComponentProvider.h"
#include "story/dialogue/Events.h"
#include "story/dialogue/database/DialogueDatabaseController.h"
#include "story/dialogue/ports/IConversationStage.h"
#include "story/dialogue/ports/IIdleManager.h"
#include "story/dialogue/running/BarkConversations.h"
#include "story/dialogue/running/ConversationControllerFactory.h"
#include "story/dialogue/running/ConversationModel.h"
#include "story/dialogue/running/ConversationViewFactory.h"

namespace game {

DESCRIBE(ParlivoController) {
    d.base<Scriptlet>().implements<IDialogueController>();
    d.field("displaySettings", &ParlivoController::displaySettings);
}

// What nobody has put beside it is made here.
template<class T> void ParlivoController::need() {
    if (!node()->get<T>()) node()->add<T>();
}

void ParlivoController::onCreate() {
    Singleton::onCreate();
    need<Immortal>();
    // prepare uses both factories from this node without a check, so they must be here before any
    // conversation starts.
    need<ConversationControllerFactory>();
    need<ConversationViewFactory>();
    need<BarkConversations>();
    ComponentProvider::registerComponent<IDialogueController>(this);
    Localization::onLocalize.add({this, &ParlivoController::onLocalize});
}

void ParlivoController::onDestroy() {
    Localization::onLocalize.remove({this, &ParlivoController::onLocalize});
    // Aborts instead of stopping, so that the changes of an unfinished conversation are cancelled.
    abortConversation();
}

Ref<IDialogueUI> ParlivoController::dialogueUI() {
    // A screen that the scene already has goes before the template. One made from the template is
    // registered for the scene, so that later calls can find it.
    if (auto ui = S::di<IDialogueUI>()) return ui;
    if (!displaySettings.dialogueUI) return {};
    auto ui = instantiate(displaySettings.dialogueUI)->inChildren<IDialogueUI>(Inactive::Include);
    if (ui) SceneComponentProvider::registerComponent<IDialogueUI>(ui);
    return ui;
}

bool ParlivoController::conversationHasValidEntry(const std::string& title) const {
    auto database = DialogueDatabaseController::instance()->masterDatabase();
    // The title is looked up first, so no model is built for an unknown one. The model is a
    // temporary and conversation_ stays untouched.
    return database->getConversation(title) && parlivo::ConversationModel(database, title).hasValidEntry();
}

void ParlivoController::startConversation(const std::string& title, Action<> ended,
                                          int initialDialogueEntryId) {
    if (isConversationActive())
        DebugConsole::log("Conversation " + lastConversationStarted_ +
                              " in progress, cant start conversation " + title,
                          LogType::Error);
    else if (prepare(title, initialDialogueEntryId)) {
        // Moved only once prepare has succeeded, so after a refusal `ended` is still whole for the
        // call at the bottom. The return keeps a started conversation from reaching that call.
        conversation_.ended = std::move(ended);
        return start();
    }
    ended();
}

// The checks that can refuse come before anything is locked or listened to, so a false leaves
// conversation_ as it was.
bool ParlivoController::prepare(const std::string& title, int initialDialogueEntryId) {
    auto ui = dialogueUI();
    if (!ui) {
        DebugConsole::log("Parlivo: No Dialogue UI is assigned. Can't start conversation '" + title + "'.",
                          LogType::Error);
        return false;
    }
    auto model = std::make_shared<parlivo::ConversationModel>(
        DialogueDatabaseController::instance()->masterDatabase(), title, initialDialogueEntryId);
    model->includeInvalidEntries = displaySettings.inputSettings.includeInvalidEntries;
    if (!model->hasValidEntry()) {
        DebugConsole::log("Failed to start conversation (no valid entry): " + title, LogType::Error);
        return false;
    }
    lastConversationStarted_ = title;
    if (auto idles = S::di<IIdleManager>()) conversation_.idleLife = idles->stopIdleManager();
    auto stage = S::di<IConversationStage>();
    conversation_.saveManager = S::di<IDelayedSaveManager>();
    if (stage) conversation_.camera = stage->forbidCameraControl();
    // Locked before the view and the controller exist, so that changes made by the conversation
    // are held back from its first step. The lock is kept in conversation_ and goes when that is
    // given up.
    if (conversation_.saveManager) conversation_.saves = conversation_.saveManager->lockSaves();
    // From here on a scene change aborts the conversation, even while it still waits for idle
    // activity to stop.
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.add({this, &ParlivoController::abortConversation});

    auto sequencer = node()->add<Sequencer>();
    sequencer->disableInternalSequencerCommands =
        displaySettings.cameraSettings.disableInternalSequencerCommands;
    auto view = node()->get<ConversationViewFactory>()->createConversationView();
    view->initialize(ui, S::di<IBarkConversationUI>(), sequencer, displaySettings);
    // The view is made anew for each conversation. Passing its event on lets listeners subscribe
    // once, here.
    view->entrySpoken.add({this, [this](auto& subtitle) { entrySpokenEvent.raise(subtitle); }});
    conversation_.controller = node()->get<ConversationControllerFactory>()->createConversationController();
    conversation_.controller->open(model, view, displaySettings.inputSettings.alwaysForceResponseMenu,
                                   {this, &ParlivoController::onConversationEnded}, true);
    return true;
}

// Without an idle manager the conversation begins at once. Otherwise the listener is added before
// the hard stop, or an event raised during that call would be missed and the conversation would
// never begin.
void ParlivoController::start() {
    auto idles = S::di<IIdleManager>();
    if (!idles) return begin();
    idles->allIdleActivityStopped.add({this, &ParlivoController::begin});
    idles->hardStopAllIdleActivity();
}

void ParlivoController::begin() {
    // Makes this run once for each start; otherwise a later stop of idle activity would send the
    // conversation back to its first state.
    if (auto idles = S::di<IIdleManager>())
        idles->allIdleActivityStopped.remove({this, &ParlivoController::begin});
    conversationStarted.raise();
    ConversationStarted news;
    news.conversationName = lastConversationStarted_;
    notify(news);
    // One of those who were told may have closed it.
    if (auto controller = conversation_.controller)
        controller->gotoState(controller->conversationModel()->firstState());
}

// Leaves conversation_ empty before the caller closes or reports anything, so a callback that
// starts the next conversation doesn't have it wiped afterwards. Removing begin matters when the
// end comes while idle activity is still being stopped.
ParlivoController::Conversation ParlivoController::release() {
    if (auto idles = S::di<IIdleManager>())
        idles->allIdleActivityStopped.remove({this, &ParlivoController::begin});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.remove({this, &ParlivoController::abortConversation});
    return std::exchange(conversation_, {});
}

// Only asks the controller to close and leaves conversation_ alone: emptying it is up to
// onConversationEnded, the callback given to open. Does nothing when no conversation runs.
void ParlivoController::stopConversation() {
    if (auto controller = conversation_.controller) controller->close(false);
}

void ParlivoController::abortConversation() {
    if (!isConversationActive()) return;
    auto broken = release();
    broken.controller->close(true);
    // `broken` still holds the lock on saves here, so the requests are cancelled before it is let
    // go. The other way round they could be written.
    if (broken.saveManager) broken.saveManager->cancelRequests();
}

// The callback and the controller are copied out first, because `over` is emptied before anybody
// is told. Giving it up lets go of the locks, so listeners meet the state after the conversation.
// `ended` comes last and may start the next one.
void ParlivoController::onConversationEnded() {
    auto over = release();
    auto ended = over.ended;
    auto controller = over.controller;
    over = {}; // all is written now
    conversationEndedEvent.raise(controller);
    conversationEnded.raise();
    notify(ConversationEnded());
    ended();
}

// The running state's texts are renewed before languageChanged is raised, so a listener that
// redraws them finds the new language. With no conversation only the event is raised.
void ParlivoController::onLocalize() {
    auto controller = conversation_.controller;
    if (auto state = controller ? controller->state() : nullptr)
        controller->conversationModel()->updateTexts(*state);
    languageChanged.raise();
}

}
