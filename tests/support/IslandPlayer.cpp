/*
 * Plays the story on the island in place of a person, for tests that need it to move on.
 * finishTask() looks once a second at what holds the story up and takes one step against it:
 * closes a window, picks a look, holds a thing, goes on with a talk or clicks the quest button.
 * The other methods are these steps, also usable alone, and state() tells in words where it
 * stands. Objects of the scene are looked up anew each time, as the island may be reloaded in
 * between.
 */
#include "tests/support/IslandPlayer.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/running/ParlivoController.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "lobby/select/ImageSelectUI.h"
#include "lobby/select/SelectUIChangeTutorial.h"
#include "quests/questlog/QuestPopupButton.h"
#include "ui/popups/IPopupManager.h"

namespace game {

Ref<StoryTasks> IslandPlayer::tasks() { return S::di<StoryTasks>(); }
Ref<IsoFieldController> IslandPlayer::field() { return S::di<IsoFieldController>(); }
Ref<IsoStaticObject> IslandPlayer::thing(const std::string& name) {
    return field()->getIsoFieldObjectByName(name).as<IsoStaticObject>();
}

// Most of the methods here use tasks() and field() without a check, so this has to be true before
// they are called.
bool IslandPlayer::isThere() { return tasks() && field() && field()->isInitialized(); }

// The island may be opened anew meanwhile.
bool IslandPlayer::finishTask(int seconds) {
    auto popup = [] { return D::i<IPopupManager>()->activePopup(); };
    // Over means that nothing loads, no window is open, and the list of tasks is open or no task
    // is left.
    auto isOver = [&] {
        return isThere() && !SceneLoaderManager::instance()->isLoading() && !popup() &&
               (tasks()->isOpen() || !tasks()->current());
    };
    // Counts rounds, not exact time: holdThing() lets another second pass and acceptLook() a few
    // frames.
    for (; seconds > 0 && !isOver(); seconds--) {
        engine_.seconds(1);
        if (isOver()) break;                                     // the list of tasks calls for the next one
        bool isInLevel = bool(S::di<FMInGameCycleController>()); // a talk has led there
        if (isInLevel) D::i<IGameSceneLoader>()->loadLobby();
        // After loadLobby() the objects of the island can't be relied on, so the next round looks
        // again.
        if (isInLevel || !isThere()) continue;
        // One step a round, and the order matters: a window is closed before anything beneath it
        // is touched.
        if (popup())
            popup()->closePopup(); // the list of tasks
        else if (S::di<ImageSelectUI>()->isActive())
            acceptLook(1);
        else if (S::di<SelectUIChangeTutorial>()->isWaiting())
            holdThing(S::di<SelectUIChangeTutorial>()->tutorialClickTarget);
        else if (DialogueManager::isConversationActive())
            endTalk();
        else if (AbstractLobbyTutorial::isTutorialRunning())
            Input::simulate().key(Key::Back); // a lesson of something else
        else if (auto button = S::di<QuestPopupButton>(); button && button->isCalling())
            button->click(); // what is over waits there for its end
        // Asked again, since the step just taken may have closed the island.
        auto object = isThere() ? tasks()->thing() : nullptr;
        auto site = object ? object->buildingObject() : nullptr;
        // A building whose time is up is completed directly, but not during a talk.
        if (site && site->secondsLeft() <= 0 && !DialogueManager::isConversationActive())
            thing(tasks()->current()->thing)->onBuildCompleted();
    }
    return isOver();
}

// Gives for instance "name, built in 12 s, calls, open"; parts that don't apply are left out.
std::string IslandPlayer::state() const {
    if (!isThere()) return "the island isn't there";
    auto* quest = tasks()->current();
    auto popup = D::i<IPopupManager>()->activePopup();
    auto object = tasks()->thing();
    auto site = object ? object->buildingObject() : nullptr;
    std::string build = site ? ", built in " + std::to_string(site->secondsLeft()) + " s" : "";
    auto button = S::di<QuestPopupButton>();
    build += button && button->isCalling() ? ", calls" : "";
    return (quest ? quest->name : "no task") + build + (tasks()->isOpen() ? ", open" : "") +
           (popup ? ", popup " + popup->node()->name : "") +
           (DialogueManager::isConversationActive()
                ? ", talk " + ParlivoController::instance()->lastConversationStarted()
                : "");
}

void IslandPlayer::holdThing(const std::string& name) {
    Input::simulate().press(InputScript::locate(*thing(name)->currentState()->view->node()));
    // The touch has to last while the game runs; a release at once would be a tap.
    engine_.seconds(1);
    Input::simulate().release();
}

// One call takes one step: the first answer if a menu is open, otherwise a skip. Without a talk it
// does nothing.
void IslandPlayer::endTalk() {
    auto view = DialogueManager::conversationView();
    if (view && view->isMenuOpen())
        DialogueManager::conversationController()->gotoFirstResponse();
    else if (view)
        view->skip();
}

bool IslandPlayer::openChoice(const std::string& thing) {
    S::di<ImageSelectUI>()->show(thing, 0, {});
    // The panel needs time to open, and only then can its state be asked.
    engine_.seconds(1);
    auto panel = S::di<ImageSelectUI>();
    return panel && panel->isActive();
}

// Options count from 0, so finishTask() takes the second look. With too few looks nothing happens
// and the panel stays open.
void IslandPlayer::acceptLook(int option) {
    auto panel = S::di<ImageSelectUI>();
    if (panel->options().size() <= size_t(option)) return;
    auto& look = panel->options()[size_t(option)];
    // A look that is already chosen isn't tapped again.
    if (!look->toggle->isOn()) Input::simulate().tap(look->node());
    engine_.frames(3);
    // Frames have passed since the first tap, so the panel is checked once more.
    if (panel) Input::simulate().tap(panel->acceptButton->node());
    engine_.frames(3);
}

}
