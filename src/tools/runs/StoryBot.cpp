/*
 * Plays by polling: each frame play() lets the watch look at the game, and every 0.6 seconds at
 * most act() makes one move that fits what is on the screen. Nothing waits inside a method; what
 * lasts longer is kept in fields such as closings_, isHolding_, build_ and skippedAt_ and taken up
 * again at a later turn. The story stops through end(), with a complaint or with an empty one, and
 * report() turns that into the result.
 */
#include "tools/runs/StoryBot.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/screen/ResponseButton.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/InputField.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "lobby/select/ImageSelectUI.h"
#include "lobby/select/SelectUIChangeTutorial.h"
#include "quests/StoryTasks.h"
#include "quests/questlog/QuestPopupButton.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/Leftovers.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"

namespace game {

void StoryBot::play() {
    watch_.look();
    // After a level the way leads back to the island, not on.
    auto bot = Scenes::find<BotPlayer>();
    // Time in a level doesn't count as a standstill: patience runs from the later of this and the
    // last news. With a level left at 130 and news at 100, the bot gives up at the first turn
    // after 190.
    if (bot) lastLevel_ = Time::real();
    if (bot && bot->isOver()) bot->setEnabled(false);
    // Runs each frame, ahead of the thinking time, because a skip is allowed 1 second and turns
    // lie 0.6 apart.
    if (!isOver_) timeSkip();
    if (!isOver_ && looksAround && !bot && !isHolding_ && Time::real() >= nextLook_) lookAround();
    if (isOver_ || Time::real() - lastAct_ < thinkingTime) return;
    lastAct_ = Time::real();
    if (lastAct_ - std::max(lastLevel_, lastNews()) > patience)
        end("nothing goes on after " + watch_.last() + "; there is " + whatIsSeen());
    else if (!watch_.error().empty())
        end(watch_.error());
    else
        act();
}

void StoryBot::end(const std::string& complaint) {
    complaint_ = complaint;
    isOver_ = true;
}

void StoryBot::act() {
    auto popups = D::i<IPopupManager>();
    if (Scenes::find<BotPlayer>()) return leaveLevel();
    // Counts answers in a row, so it starts anew as soon as no popup is there.
    if (!popups->isPopupOpenedOrOpening()) answers_ = 0;
    auto tasks = S::di<StoryTasks>();
    auto field = S::di<IsoFieldController>();
    if (!tasks) return actElsewhere();
    if (!field->isInitialized()) return;
    // Ends the touch that holdThing() began at an earlier turn; the exchange sees to it that it is
    // released once.
    if (std::exchange(isHolding_, false)) Input::simulate().release();
    if (closings_) return lookAway();
    // The order matters from here on: what lies on top has to be answered before anything below it
    // can be touched.
    if (popups->isPopupOpenedOrOpening()) { // it covers a conversation that has just begun
        if (auto popup = popups->activePopup()) answer(*popup);
    } else if (S::di<ImageSelectUI>()->isActive()) {
        chooseLook();
    } else if (DialogueManager::isConversationActive()) {
        talk();
    } else if (S::di<SelectUIChangeTutorial>()->isWaiting()) {
        holdThing();
    } else {
        goOn(*tasks);
    }
}

// When none of these cases holds, nothing is pressed and the next turn looks again; if that lasts,
// patience ends the story.
void StoryBot::goOn(const StoryTasks& tasks) {
    if (watch_.isOver())
        finish();
    else if (tasks.isPaid())
        watchBuild(tasks);
    else if (Scenes::find<QuestPopupButton>()->badge->isActive())
        press(button("Tasks"));
    else if (tasks.isOpen())
        press(button("Play"));
}

// Some windows lead to the night sky, or to a map on which somebody talks.
void StoryBot::actElsewhere() {
    if (auto popup = D::i<IPopupManager>()->activePopup())
        answer(*popup);
    else if (DialogueManager::isConversationActive())
        talk();
    else
        press(button("Back"));
}

// At any moment, also when a conversation is about to begin.
void StoryBot::lookAround() {
    constexpr int shortest = 3, longest = 30; // seconds
    // The next time is drawn before the checks, so a look at a bad moment is dropped and not made
    // up for. The following one comes 3 to 29 seconds later.
    nextLook_ = Time::real() + chance_.range(shortest, longest);
    static constexpr std::array windows{"Gear", "Lives", "Tasks", "exit"};
    std::string window = windows[size_t(chance_.range(0, int(windows.size())))];
    if (!S::di<StoryTasks>() || DialogueManager::isConversationActive() ||
        D::i<IPopupManager>()->isPopupOpenedOrOpening())
        return;
    window == "exit" ? Input::simulate().key(Key::Back) : press(button(window));
    closings_ = 3;
    lastAct_ = Time::real();
}

// A lesson may keep its window open: then that is answered like any other.
void StoryBot::lookAway() {
    auto settings = Scenes::find<ScrollSettingsPanel>();
    bool isOpen =
        (settings && settings->panel->isActive()) || D::i<IPopupManager>()->isPopupOpenedOrOpening();
    // Counts 3, 2, 1 with a Back each time while something stays open. At 0 act() no longer comes
    // here, and answer() gets the popup. If nothing had opened, the count drops to 0 at once.
    closings_ = isOpen ? closings_ - 1 : 0;
    if (isOpen) Input::simulate().key(Key::Back);
}

// Takes null, so that callers can pass on what button() returns; the turn then goes by without a
// touch.
void StoryBot::press(const Ref<SceneNode>& node) {
    if (node) Input::simulate().tap(node);
}

Ref<SceneNode> StoryBot::button(const std::string& name) {
    auto node = Scenes::findByName(name);
    auto pressed = node ? node->get<Button>() : nullptr; // pictures may be called like buttons
    return pressed && pressed->isUsable() ? node : nullptr;
}

void StoryBot::leaveLevel() {
    // Until the level's bot is over, popups are left to it.
    auto popup =
        Scenes::find<BotPlayer>(Inactive::Include)->isOver() ? D::i<IPopupManager>()->activePopup() : nullptr;
    if (popup) answerAfterLevel(*popup);
}

void StoryBot::answerAfterLevel(const Popup& popup) {
    auto close = BotPlayer::closeButton(popup);
    press(close ? close : BotPlayer::wayOn(popup));
}

void StoryBot::answer(const Popup& popup) {
    auto field = popup.node()->inChildren<InputField>();
    // Filling the field takes a turn of its own and isn't counted in answers_; the next turn finds
    // text and presses on.
    if (field && field->text().empty()) return field->setText("Ahoy!");
    constexpr int enough = 4; // it may lack the gold
    if (++answers_ <= enough) return press(BotPlayer::wayOn(popup));
    // From the fifth answer on the popup is closed instead. The hurry is given up with it, or
    // watchBuild() would open the same popup again.
    isHurrying_ = false;
    auto close = BotPlayer::closeButton(popup);
    press(close ? close : BotPlayer::wayOn(popup));
}

void StoryBot::talk() {
    talk_ = ParlivoController::instance()->lastConversationStarted();
    std::vector<Ref<ResponseButton>> answers;
    for (auto& answer : Scenes::findAll<ResponseButton>())
        if (answer->visible && answer->button->isUsable()) answers.push_back(answer);
    if (!answers.empty()) return press(answers[size_t(chance_.range(0, int(answers.size())))]->node());
    // Answers are still chosen above, but a talk that was skipped gets no more taps: timeSkip()
    // has to see whether it ends by itself.
    if (skippedAt_) return;
    constexpr int skipping = 4; // of 100 touches
    auto skip = happens(skipping) ? button("Skip") : nullptr;
    if (!skip) return Input::simulate().tap(Screen::size() / 2);
    press(skip);
    skippedAt_ = Time::real();
}

// What was skipped is over at once, or waits for the player.
void StoryBot::timeSkip() {
    if (!skippedAt_) return;
    auto view = DialogueManager::conversationView();
    auto looks = S::di<ImageSelectUI>();
    // Another conversation counts as the end too, hence the comparison with the name that talk()
    // kept.
    bool isOver = !view || view->isMenuOpen() || (looks && looks->isActive()) ||
                  D::i<IPopupManager>()->isPopupOpenedOrOpening() ||
                  ParlivoController::instance()->lastConversationStarted() != talk_;
    double time = Time::real() - *skippedAt_;
    if (isOver)
        skippedAt_.reset();
    else if (time > longestSkip)
        end(talk_ + " goes on after it was skipped, with " + watch_.last());
}

void StoryBot::chooseLook() {
    auto panel = S::di<ImageSelectUI>();
    auto& options = panel->options();
    auto& option = options.at(size_t(chance_.range(0, int(options.size()))));
    // A look must be chosen before it can be accepted. Even then it is accepted in half of the
    // turns, so that several looks may be tried first.
    bool isChosen = std::ranges::any_of(options, [](auto& one) { return one->toggle->isOn(); });
    if (panel->acceptButton->interactable && isChosen && happens(50))
        press(panel->acceptButton->node());
    else if (option->toggle->interactable)
        press(option->node());
}

void StoryBot::holdThing() {
    auto& name = S::di<SelectUIChangeTutorial>()->tutorialClickTarget;
    auto thing = S::di<IsoFieldController>()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
    Input::simulate().press(InputScript::locate(*thing->currentState()->view->node()));
    isHolding_ = true;
    // Moves the next turn, and with it the release, from 0.6 to 1.2 seconds after the press.
    lastAct_ += thinkingTime; // so long
}

void StoryBot::watchBuild(const StoryTasks& tasks) {
    auto thing = tasks.thing();
    auto sign = thing ? thing->node()->inChildren<IsoStaticBuildBark>() : nullptr;
    if (!sign) return;
    double left = thing->buildingObject()->secondsLeft();
    // True once for each quest's build. With 600 seconds left the clock jumps 300 and the lobby is
    // loaded anew; later turns find the name unchanged and see the rest through, for gold or by
    // another jump.
    if (std::exchange(build_, tasks.current()->name) != tasks.current()->name) {
        isHurrying_ = happens(50);
        skipTime(left / 2);
        return D::i<IGameSceneLoader>()->loadLobby();
    }
    if (!thing->canBeRushed())
        press(happens(80) ? sign->completeIcon : button("Tasks")); // it may be out of sight
    else if (isHurrying_)
        press(sign->progress);
    else
        skipTime(left + 1);
}

void StoryBot::skipTime(double seconds) {
    DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::seconds(int(seconds)));
}

// Some things take a moment to come back.
void StoryBot::finish() {
    std::string left = whatIsLeftOver();
    // Leftovers are a complaint only if they are still there more than 5 seconds after the last
    // news. With none left, whatIsWrong() has the last word, and its empty string means success.
    if (left.empty() || lastAct_ - watch_.lastNews() > returning)
        end(left.empty() ? watch_.whatIsWrong() : left);
}

bool StoryBot::report() const {
    // The reason given to end() comes before the watch's error. An empty one counts as success
    // only if the bot is over.
    std::string complaint = complaint_.empty() ? watch_.error() : complaint_;
    if (complaint.empty() && !isOver_) complaint = "it ended early";
    if (!complaint.empty()) std::printf("The story: %s\n", complaint.c_str());
    return complaint.empty();
}

}
