/*
 * Runs a visit frame by frame. look() hooks the bot and its habits to the game as soon as that is
 * possible, counts the attempts and ends a visit that lasts too long. The methods overridden from
 * StoryBot pick the next touch: answer() for a window, goOn() on the quiet island, actElsewhere()
 * for the rest. goOn() tries lessons, habits, tasks and levels in that order, and leave() closes
 * the visit when nothing is left.
 */
#include "tools/runs/weeks/VisitBot.h"

#include "core/eventbus/GameEventManager.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/panels/PopupRewardObject.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "lobby/scenarios/Visit.h"
#include "quests/StoryTasks.h"
#include "quests/questlog/QuestLogWindowPopup.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/Leftovers.h"
#include "tools/runs/weeks/LevelByChance.h"
#include "ui/popups/IPopupManager.h"

namespace game {

VisitBot::VisitBot(const Plan& plan, const JSONNode& diary)
    : StoryBot(plan.seed), plan_(plan), habits_(Subclasses<Habit>::make()), chance_(plan.seed) {
    watch().tells = false;
    // The order is one of priority, because any_of stops at the first habit that acts. The
    // partition is stable, so otherwise they stay in the order in which they were made.
    std::ranges::stable_partition(habits_, [](auto& habit) { return habit->isFavourite(); });
    looksAround = !plan.isByChance;
    if (plan.isByChance || !plan.knowsEvents)
        std::erase_if(habits_, [](auto& habit) { return habit->needsBoards(); });
    for (auto& habit : habits_) {
        std::string name = Type::of(*habit).name();
        if (!diary.containsKey(name)) diary.add(name, JSONClass());
        habit->life = {
            .diary = diary[name],
            .wasKilled = plan.wasKilled,
            .visit = plan.visit,
            .day = plan.day,
            .buys = plan.buys,
            .levelsLeft = [this] { return plan_.isByChance ? 0 : plan_.levels - played_; }, // with a board
            .news = [this] { return news_; },
            .complain = [this](auto& complaint) { end(complaint); }};
    }
}

// look() tries again each frame until both managers exist, and isListening_ keeps the handlers
// from being added twice.
void VisitBot::listen() {
    auto popups = D::i<IPopupManager>();
    if (!popups || !D::i<GameEventManager>()) return;
    isListening_ = true;
    for (auto& habit : habits_) habit->begin();
    auto move = [this] { lastMove_ = Time::real(); };
    popups->setPopupEventHandler.add({this, [this, move](const Ref<Popup>& popup) {
                                          move();
                                          ++news_;
                                          windows_.onOpened(popup);
                                          onOpened(popup);
                                      }});
    popups->popupClosed.add({this, move});
    Visit::instance()->began.add({this, [this] { windows_.onArrival(); }});
    Scenes::loaded.add({this, [this, move] {
                            move();
                            ++news_;
                        }});
}

void VisitBot::look() {
    if (!isListening_) listen();
    windows_.look();
    auto player = Scenes::find<BotPlayer>(Inactive::Include); // of this attempt
    // Another player object means another attempt, so a level tried twice counts as two; a player
    // that has gone counts nothing.
    if (std::exchange(player_, player) != player && player) ++played_;
    if (isOver()) return;
    if (auto complaint = windows_.complaint(); !complaint.empty()) end(complaint);
    if (Time::real() - begin_ > longest) end("the visit never ends: " + whatIsSeen());
}

// That time is none in which the game has to go on.
void VisitBot::putAway(double seconds) {
    Engine::putAway(seconds);
    windows_.onPutAway(seconds);
    // A visit begun at 100 and put away for 3000 seconds has its beginning at 3100 afterwards, so
    // the pause uses up nothing of the longest time.
    begin_ += seconds;
    lastMove_ = Time::real() + seconds;
}

// Who has played enough doesn't begin another level, unless a lesson holds the window open.
void VisitBot::answer(const Popup& popup) {
    if (answersByHabit(popup)) return;
    auto tasks = S::di<StoryTasks>();
    bool isTask = tasks && tasks->canPay() && dynamic_cast<const QuestLogWindowPopup*>(&popup);
    bool wantsMore = isTask || (played_ < plan_.levels && !plan_.isByChance);
    if (wantsMore || !closes(popup)) StoryBot::answer(popup);
}

bool VisitBot::answersByHabit(const Popup& popup) {
    return std::ranges::any_of(habits_, [&](auto& habit) { return habit->answer(popup); });
}

bool VisitBot::closes(const Popup& popup) {
    constexpr int mostClosings = 3;
    if (std::exchange(answered_, popup.node()) != popup.node()) closings_ = 0;
    // The same window is closed three times at most; after that, false sends the caller on to
    // another answer instead of closing it without end.
    auto close = closings_ == mostClosings ? nullptr : BotPlayer::closeButton(popup);
    if (!close) return false;
    ++closings_;
    press(close);
    return true;
}

bool VisitBot::isLobbyQuiet() {
    auto lobby = S::di<ILobbyCycleController>();
    return lobby && lobby->idleTime() > quiet &&
           !Scenes::find<PopupRewardObject>(); // which takes all touches
}

bool VisitBot::doHabit() {
    return std::ranges::any_of(habits_, [](auto& habit) { return habit->act(); });
}

bool VisitBot::learn() {
    return AbstractLobbyTutorial::isTutorialRunning() &&
           std::ranges::any_of(habits_, [](auto& habit) { return habit->learn(); });
}

void VisitBot::goOn(const StoryTasks& tasks) {
    if (learn()) return;
    if (!isLobbyQuiet()) return; // something may come by itself
    if (doHabit()) return;
    if (plan_.isByChance) return playByChance();
    if (doTask(tasks)) return;
    if (played_ < plan_.levels && D::i<IGameSceneLoader>()->nextLevel()) return press(button("Play"));
    leave();
}

bool VisitBot::doTask(const StoryTasks& tasks) {
    auto thing = tasks.isPaid() ? tasks.thing() : nullptr;
    bool isBuilt = thing && !thing->canBeRushed();
    // The touch is counted only if there is something to do, and the count lasts for the visit:
    // after four, the bot turns to levels though the task still waits.
    if ((!isBuilt && !tasks.canPay()) || taskTouches_++ >= mostTaskTouches) return false;
    isBuilt ? watchBuild(tasks) : press(button("Tasks"));
    return true;
}

void VisitBot::playByChance() {
    if (played_ == plan_.levels) return leave();
    constexpr std::array hoursBefore{0, 4, 7, 0}; // each level of a day
    auto now = DateTimeProvider::now();
    // The clock moves before the level is played: if nothing else moves it, a first level at 9:00
    // is followed by others at 13:00, 20:00 and again 20:00.
    DateTimeProvider::setNow(now + std::chrono::hours(hoursBefore[size_t(played_) % hoursBefore.size()]));
    ++played_;
    LevelByChance::play(chance_);
}

void VisitBot::actElsewhere() {
    auto popups = D::i<IPopupManager>();
    if (auto popup = popups->activePopup()) return answer(*popup);
    if (DialogueManager::isConversationActive()) return talk();
    if (learn()) return;
    if (!popups->isPopupOpenedOrOpening() && isLobbyQuiet()) doHabit();
}

// Some things take a moment to come back.
void VisitBot::leave() {
    constexpr double returning = 5;
    if (!leavingSince_) leavingSince_ = Time::real();
    std::string left = whatIsLeftOver(true);
    // goOn() comes here again in later frames, so this waits without blocking. After five seconds,
    // what is still left over becomes the complaint.
    if (!left.empty() && Time::real() - *leavingSince_ < returning) return;
    for (auto& habit : habits_) habit->end();
    checkTimes();
    // A complaint of a habit in end() or checkTimes() has ended the visit already and isn't
    // followed by another.
    if (!isOver()) end(left);
}

void VisitBot::checkTimes() {
    for (auto& habit : habits_) habit->checkTimes();
}

}
