/*
 * Plays on by sight until the island has answered often enough or something is found wrong.
 * listen() runs in each frame and counts windows and scenes in news_, from which tryIsland() later
 * tells whether its last touch opened something. play() sees to films, settings, the store and
 * lessons itself and leaves the rest to StoryBot, with answer(), goOn() and actElsewhere() as this
 * player's own ways.
 */
#include "tools/runs/chance/SensiblePlayer.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "goods/billing/ToyStoreWindow.h"
#include "level/session/FMInGameCycleController.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "lobby/panels/PopupRewardObject.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "outreach/adverts/FilmWindow.h"
#include "presentation/hints/InGameHintBlob.h"
#include "quests/StoryTasks.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/Leftovers.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

SensiblePlayer::SensiblePlayer(uint64_t seed) : StoryBot(seed), chance_(seed) {
    watch().tells = looksAround = false;
}

void SensiblePlayer::move() {
    // The time feeds lastNews(), and the count is what tryIsland() compares.
    lastMove_ = Time::real();
    ++news_;
}

void SensiblePlayer::listen() {
    checkTouch();
    auto popups = D::i<IPopupManager>();
    // The window manager may not be there in the first frames, so this is tried until it is, and
    // then done once, or each event would count twice. The handlers keep this pointer, so the
    // player has to stay where it is while they can be called.
    if (isListening_ || !popups) return;
    isListening_ = true;
    popups->setPopupEventHandler.add([this](const Ref<Popup>&) { move(); });
    popups->popupClosed.add([this] { move(); });
    Scenes::loaded.add([this] { move(); });
}

void SensiblePlayer::makeWay() {
    auto popups = D::i<IPopupManager>();
    if (popups && popups->activePopup()) return Input::simulate().key(Key::Back);
    auto answer = button("Answer1");
    press(answer ? answer : button("Skip"));
}

void SensiblePlayer::takeOver() {
    move();
    since_ = Time::real();
    BotPlayer::playEachLevel();
    // A level that the child has begun gets its bot here.
    if (auto session = S::di<FMInGameCycleController>()) session->node()->add<BotPlayer>()->init(session);
}

// The bot that plays levels knows no lessons.
void SensiblePlayer::play() {
    constexpr double slow = 1, longest = 60;       // seconds
    if (Scenes::find<FilmWindow>()) return move(); // it takes all touches until it is over
    auto settings = Scenes::find<ScrollSettingsPanel>();
    bool isUnfolded =
        settings && settings->panel->isActive() && !D::i<IPopupManager>()->isPopupOpenedOrOpening();
    // Back is pressed once a second at most, which leaves the screen time to close.
    if (isUnfolded || Scenes::find<ToyStoreWindow>()) {
        if (Time::real() - lastStep_ > slow) {
            lastStep_ = Time::real();
            Input::simulate().key(Key::Back);
        }
        return;
    }
    auto lesson = Scenes::find<InGameHintBlob>();
    // A window over the lesson comes first: StoryBot deals with it, and the level's bot is on
    // again meanwhile.
    if (D::i<IPopupManager>()->isPopupOpenedOrOpening()) lesson = nullptr;
    auto bot = Scenes::find<BotPlayer>(Inactive::Include);
    // The bot rests during a lesson, so that the two don't touch the board at once.
    if (bot && !bot->isOver()) bot->setEnabled(!lesson);
    if (!lesson) return StoryBot::play();
    // Each new lesson gets its own 60 seconds, and the first step comes a second after it was
    // seen.
    if (lesson_ != lesson) {
        lesson_ = lesson;
        lessonSince_ = lastStep_ = Time::real();
    }
    if (Time::real() - lessonSince_ > longest) return end("the lesson never ends: " + whatIsSeen());
    if (Time::real() - lastStep_ < slow) return;
    lastStep_ = Time::real();
    follow(*lesson);
}

// Does what it asks for: a swap, two taps on a bonus, or a tool for a place.
void SensiblePlayer::follow(const InGameHintBlob& lesson) {
    auto& hand = Input::simulate();
    if (auto skip =
            lesson.answer->node()->isActiveInTree() && chance_.range(0, 2) ? lesson.answer->node() : nullptr)
        return press(skip);
    std::vector<Vec2> places;
    for (IntVector2 cell : lesson.hint().unlockedCellPos)
        if (auto position = S::di<FMInGameCycleController>()->grid()->globalGetCellPositionForced(cell))
            places.push_back(Camera::main()->worldToScreen(position->node()->position()).xy());
    bool isAboutTool = lesson.hint().hintType == InGameHintNewModel::BoosterHint;
    static const std::set<std::string> tools{"Hammer", "Glove", "Rake"};
    for (auto& button : Scenes::findAll<Button>())
        if (isAboutTool && button->isUsable() && tools.contains(button->node()->name) && chance_.range(0, 2))
            press(button->node());
    if (places.empty()) return press(lesson.bubble->node());
    hand.press(places.front());
    // Two places make a swap in one stroke. With a single one, press and release are the first tap
    // and the line below adds the second.
    if (places.size() > 1) hand.drag(places[1]);
    hand.release();
    if (places.size() == 1) hand.tap(places.front());
}

// The cross, what leads on, and Back, each more than once: the window may still be busy.
void SensiblePlayer::answer(const Popup& popup) {
    // The time counts from takeOver(), for all windows together and not for each.
    if (Time::real() - since_ > longest) return end("there is no way out of the windows: " + whatIsSeen());
    auto field = popup.node()->inChildren<InputField>();
    if (field && field->text().empty()) return field->setText("Ahoy!");
    // Another window than last time starts afresh, with a first way by chance.
    if (std::exchange(answered_, popup.node()) != popup.node()) {
        tries_ = 0;
        firstWay_ = chance_.range(0, 3);
    }
    constexpr int triesOfWay = 3;
    // Way 0 is the cross, 1 leads on and 2 is Back. When firstWay_ is 1, tries 0 to 2 lead on, 3
    // to 5 press Back, 6 to 8 look for the cross, and then it begins again.
    int way = (firstWay_ + tries_++ / triesOfWay) % 3;
    if (way == 2) return Input::simulate().key(Key::Back);
    if (auto node = way ? BotPlayer::wayOn(popup) : BotPlayer::closeButton(popup)) return touch(node);
    // There is no such button, so the other tries of this way are passed over: from try 3, tries_
    // is 4 by now and becomes 6, where the next way begins.
    tries_ += triesOfWay - 1;
}

void SensiblePlayer::touch(const Ref<SceneNode>& node) {
    touched_ = node;
    press(node);
}

// The gold beside a window must not take a touch that was meant for the window.
void SensiblePlayer::checkTouch() {
    // Only touches made through touch() are judged, in the frame in which the finger goes down,
    // and each once, as the exchange empties touched_.
    if (!touched_ || !Input::wentDown()) return;
    auto window = std::exchange(touched_, {})->inParents<Popup>();
    if (!window || D::i<IPopupManager>()->activePopup() != window) return;
    for (auto& sign : Scenes::findAll<TrackingResourceView>()) {
        auto button = sign->node()->get<Button>();
        // A sign that is part of a window may be pressed; one outside may not while that window is
        // still the active one.
        if (button && button->state() == Button::State::Pressed && !sign->node()->inParents<Popup>())
            end("a touch that was meant for " + window->node()->name + " goes to " + sign->node()->name);
    }
}

void SensiblePlayer::goOn(const StoryTasks&) {
    if (Scenes::find<PopupRewardObject>()) return move(); // likewise
    if (AbstractLobbyTutorial::isTutorialRunning()) return Input::simulate().key(Key::Back);
    if (auto no = button("No")) return press(no); // a thing that was held is to find another place
    auto lobby = S::di<ILobbyCycleController>();
    constexpr float quiet = 2; // seconds
    if (lobby && lobby->idleTime() < quiet) return;
    tryIsland();
}

// A button or an icon has to open something.
void SensiblePlayer::tryIsland() {
    // The touch before this one is judged first: an unchanged news_ means that nothing opened.
    // Three misses in a row are a complaint, and a hit sets them back to 0.
    if (!tried_.empty() && news_ == newsBefore_) {
        if (++misses_ == enough) return end("nothing opens when " + tried_ + " is touched: " + whatIsSeen());
    } else if (!tried_.empty()) {
        misses_ = 0;
        ++things_;
    }
    tried_.clear();
    if (things_ >= enough) {
        std::string left = whatIsLeftOver(true);
        // What is left over may still be on its way out, so it is reported only after 5 seconds
        // without news. An empty text ends the play without a complaint.
        if (left.empty() || Time::real() - lastMove_ > 5) end(left);
        return;
    }
    std::vector<Ref<SceneNode>> found;
    for (const char* name : {"Play", "Lives", "Tasks"})
        if (auto node = button(name)) found.push_back(node);
    for (auto& icon : Scenes::findAll<BaseLobbyIcon>())
        if (auto one = icon->node()->inChildren<Button>(); one && one->isUsable())
            found.push_back(one->node());
    if (found.empty()) return;
    auto& thing = found[size_t(chance_.range(0, int(found.size())))];
    auto group = thing->inParents<CanvasGroup>();
    if (group && !group->takesTouches) return; // it lies beyond the edge of its column
    tried_ = thing->name;
    // Has to be noted before the touch, or what the touch opens at once would be missed.
    newsBefore_ = news_;
    touch(thing);
}

void SensiblePlayer::actElsewhere() {
    if (auto popup = D::i<IPopupManager>()->activePopup()) return answer(*popup);
    if (DialogueManager::isConversationActive()) return talk();
    // Nothing is pressed here, or Back would disturb the level.
    if (S::di<FMInGameCycleController>()) return; // its end is shown
    auto back = button("Back");
    back&& chance_.range(0, 2) ? press(back) : Input::simulate().key(Key::Back);
}

}
