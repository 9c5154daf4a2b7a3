/*
 * Plays the island by simulated touches, one decision at a time. play() is called each frame but
 * lets act() through only after a pause; act() then looks at what is on the screen and serves the
 * first case that fits, from a running level down to the end of the story. It keeps no plan: a
 * touch that achieves nothing is simply tried again at a later turn. The run is over when a
 * complaint is found or no task is left, and report() puts the counters and the complaint into one
 * line.
 */
#include "main/IslandBot.h"

#include "app/BotPlayer.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/objects/IsoSaveManager.h"
#include "lobby/world/objects/IsoStaticBuildBark.h"
#include "lobby/world/objects/ObjectClicker.h"
#include "lobby/world/select/ImageSelectUI.h"
#include "lobby/world/select/SelectUIChangeTutorial.h"
#include "story/dialogue/running/DialogueManager.h"
#include "story/quests/StoryTasks.h"
#include "ui/popups/IPopupManager.h"

namespace game {

void IslandBot::play() {
    // After a level the way leads back to the island, not on.
    auto bot = Scenes::find<BotPlayer>();
    if (bot && bot->isOver()) bot->setEnabled(false);
    if (isOver_ || Time::real() - lastAct_ < thinkingTime) return;
    lastAct_ = Time::real();
    // The clock restarts only when beginTask() meets a new task, so time spent in levels, talks
    // and builds counts against the same 600 seconds.
    if (lastAct_ - lastTaskAt_ > patience) complaint_ = task_ + " can't be done";
    isOver_ = !complaint_.empty();
    if (!isOver_) act();
}

void IslandBot::act() {
    auto popups = D::i<IPopupManager>();
    if (auto bot = Scenes::find<BotPlayer>()) {
        isInLevel_ = true;
        if (bot->isOver() && popups->activePopup()) Input::simulate().key(Key::Back);
        return;
    }
    auto tasks = S::di<StoryTasks>();
    auto field = S::di<IsoFieldController>();
    if (!tasks || !field->isInitialized()) return;
    // The exchange clears the mark at once, so one stay in a level counts once, at the first turn
    // back on the island.
    if (std::exchange(isInLevel_, false)) ++levels_;
    // Lifts the finger that holdThing() put down one turn earlier, before anything else is
    // touched.
    if (std::exchange(isHolding_, false)) Input::simulate().release();
    if (popups->isPopupOpenedOrOpening()) { // it covers a conversation that has just begun
        if (auto popup = popups->activePopup()) press(BotPlayer::wayOn(*popup));
    } else if (S::di<ImageSelectUI>()->isActive()) {
        chooseLook();
    } else if (DialogueManager::isConversationActive()) {
        // The first answer is preferred; without one that can be pressed the talk is skipped.
        auto answer = button("Answer1");
        press(answer ? answer : button("Skip"));
    } else if (S::di<SelectUIChangeTutorial>()->isWaiting()) {
        holdThing();
    } else if (tasks->isPaid()) {
        watchBuild(*tasks);
    } else if (tasks->current()) {
        if (tasks->isOpen()) beginTask(*tasks);
    } else {
        // beginTask() counts a task when the next one shows up; the last has none after it, so it
        // is counted here.
        if (!task_.empty()) ++tasks_;
        complaint_ = whatIsWrong();
        isOver_ = true;
    }
}

void IslandBot::press(const Ref<SceneNode>& node) {
    if (node) Input::simulate().tap(node);
}

Ref<SceneNode> IslandBot::button(const std::string& name) {
    auto node = Scenes::findByName(name);
    // Missing and unusable give the same null, which press() ignores. The bot then just waits for
    // its next turn.
    return node && node->get<Button>()->isUsable() ? node : nullptr;
}

void IslandBot::beginTask(const StoryTasks& tasks) {
    if (tasks.current()->name != task_) {
        if (!task_.empty()) ++tasks_;
        task_ = tasks.current()->name;
        lastTaskAt_ = Time::real();
        // Lets watchBuild() count again: builds are counted once for each task.
        isBuilding_ = false;
    }
    // The division rounds down: with 11 quests the bot goes for a level once 5 tasks are done, and
    // no more after it has come back from one.
    bool isInTheMiddle = tasks_ == int(StoryQuests::instance()->quests.size()) / 2;
    press(button(isInTheMiddle && levels_ == 0 ? "Play" : "Tasks"));
}

void IslandBot::holdThing() {
    auto& name = S::di<SelectUIChangeTutorial>()->tutorialClickTarget;
    auto thing = S::di<IsoFieldController>()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
    Input::simulate().press(InputScript::locate(*thing->currentState()->view->node()));
    isHolding_ = true;
    // Moves the last act into the future, so that the finger stays down for two pauses, 1.2
    // seconds instead of 0.6.
    lastAct_ += thinkingTime; // so long
}

void IslandBot::chooseLook() {
    auto panel = S::di<ImageSelectUI>();
    auto& options = panel->options();
    auto& option = options.at(size_t(chance_.range(0, int(options.size()))));
    bool isChosen = std::ranges::any_of(options, [](auto& one) { return one->toggle->isOn(); });
    // Accepting needs a chosen look and a bit of luck, so the bot may try several looks before it
    // settles.
    if (panel->acceptButton->interactable && isChosen && chance_.range(0, 2))
        press(panel->acceptButton->node());
    else if (option->toggle->interactable)
        press(option->node());
}

// Every second one is hurried: a tap on its sign offers that.
void IslandBot::watchBuild(const StoryTasks& tasks) {
    auto thing = tasks.thing();
    auto sign = thing ? thing->node()->inChildren<IsoStaticBuildBark>() : nullptr;
    if (!sign) return;
    if (!std::exchange(isBuilding_, true)) ++builds_;
    // A build that can't be hurried any more is finished by its icon. Until then odd builds are
    // left to run their time.
    if (!thing->canBeRushed())
        press(sign->completeIcon);
    else if (builds_ % 2 == 0)
        hurried_ = builds_ / 2, press(sign->progress);
}

std::string IslandBot::whatIsLocked() {
    // Without the clicker there is no island to judge, so nothing counts as locked.
    if (!S::di<ObjectClicker>()) return ""; // nobody is there
    if (S::di<ObjectClicker>()->isLocked()) return "nothing on the island can be touched any more";
    if (!S::di<CameraController>()->isUseCamera()) return "the island can't be moved any more";
    if (S::di<IsoSaveManager>()->isSaveLocked()) return "nothing is saved any more";
    if (!button("Play")) return "there is no way into a level any more";
    return "";
}

std::string IslandBot::whatIsWrong() {
    if (std::string locked = whatIsLocked(); !locked.empty()) return locked;
    for (auto& [name, object] : S::di<IsoFieldController>()->objects()) {
        auto thing = object.as<AbstractIsoStaticObject>();
        if (!thing) continue; // a person
        // The first fault found ends the search, so the report names one thing even if several are
        // wrong.
        if (thing->isUnloadingLocked()) return name + " keeps all its looks in memory";
        // State 0 is the unrestored one; a thing with a single state has nothing to be restored to
        // and passes.
        if (thing->currentStateInd() == 0 && thing->stateList().size() > 1) return name + " isn't restored";
    }
    return "";
}

bool IslandBot::report() const {
    // The bot's own complaint goes before an error from the log. A run that stopped before the bot
    // was done counts as a fault even without either.
    std::string complaint = complaint_.empty() ? error_.text() : complaint_;
    if (complaint.empty() && !isOver_) complaint = "ended early";
    int minutes = int(Time::real()) / 60;
    std::printf("island: %d tasks done in %d minutes, %d builds (%d hurried), %d levels won%s%s\n", tasks_,
                minutes, builds_, hurried_, levels_, complaint.empty() ? "" : "; ", complaint.c_str());
    return complaint.empty();
}

}
