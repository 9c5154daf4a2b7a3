/*
 * Steers a visit by a Routine: which windows are taken up, whether a task or a level follows, and
 * when the visit ends. look() runs the base class first, then ends a level that has gone on for
 * some moves. That result and the count from VisitBot feed wantsToPlay(), which goOn() and both
 * answer methods ask. A level's end also draws the routine anew, so under "mixed" one visit can
 * change its ways midway.
 */
#include "tools/runs/weeks/RoutineBot.h"

#include "core/acts/Act.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/popups/WinPopup.h"
#include "quests/StoryTasks.h"
#include "quests/questlog/QuestLogWindowPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// The draws from chance_ follow the order of declaration: routine_ first, then hurry_.
// Weeks::routineOf seeds a Random alike and gets the same first routine only while this order
// holds.
RoutineBot::RoutineBot(const Plan& plan, const std::string& routine, const JSONNode& diary,
                       const JSONNode& arrivals)
    : VisitBot(plan, diary), routineName_(routine),
      arrivals_(std::make_shared<Arrivals>(arrivals, routine == "seldom")), chance_(plan.seed),
      routine_(Routine::of(routine, chance_)), hurry_(chance_.range(1., 4.)) {
    looksAround = false;
}

void RoutineBot::look() {
    VisitBot::look();
    arrivals_->look();
    endLevel();
}

void RoutineBot::endLevel() {
    constexpr int moves = 5, wonOfTen = 4;
    auto session = S::di<FMInGameCycleController>();
    auto player = Scenes::find<BotPlayer>();
    if (!session || !player || session->currentInGameState() < InGameState::resumed ||
        session->currentStep() < moves || session->currentGameResult() != GameResult::unknown)
        return;
    // One BotPlayer stands for one attempt, so the exchange lets the end be drawn once for it,
    // though look() comes each frame.
    if (std::exchange(ended_, player) == player) return;
    // A draw of 0 to 3 wins and one of 4 or more loses; who comes on fixed evenings wins without a
    // draw.
    hasLost_ = routine_.evenings.empty() && chance_.range(0, 10) >= wonOfTen;
    Act::of({"end", hasLost_ ? "lost" : "won"})->begin();
    routine_ = Routine::of(routineName_, chance_);
}

bool RoutineBot::wantsToPlay() const {
    constexpr int mostInARow = 5;
    if (routine_.leavesAtOnce && played()) return false;
    return routine_.goesOn ? !hasLost_ && played() < mostInARow : played() < plan().levels;
}

// Ten seconds are a look around.
bool RoutineBot::isRested() {
    constexpr double look = 10;
    auto lobby = S::di<ILobbyCycleController>();
    // While the button can't be found the wait is forgotten; it starts again from zero when the
    // button is back.
    if (!button("Play")) free_.reset();
    if (button("Play") && !free_) free_ = Time::real();
    return free_ && lobby &&
           (routine_.isInHurry ? Time::real() - *free_ >= hurry_ : lobby->idleTime() >= look);
}

bool RoutineBot::wantsTask(const StoryTasks& tasks) const {
    if (routine_.isInHurry || !tasks.current()) return false;
    if (!routine_.leavesLastTask) return true;
    auto& quests = StoryQuests::instance()->quests;
    auto dayOf = [](auto& quest) {
        return D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(quest.name)->location;
    };
    // The last task of a day is the one whose successor has another location, or that has no
    // successor: with locations A, A, B the second task is left.
    auto next = std::ranges::find(quests, tasks.current()->name, &StoryQuests::Quest::name) + 1;
    return next != quests.end() && dayOf(*next) == dayOf(*tasks.current());
}

void RoutineBot::answer(const Popup& popup) {
    auto tasks = S::di<StoryTasks>();
    bool isTask =
        dynamic_cast<const QuestLogWindowPopup*>(&popup) && tasks && tasks->canPay() && wantsTask(*tasks);
    bool isLevel = dynamic_cast<const LevelTargetsPopup*>(&popup) && wantsToPlay();
    if (isTask || isLevel) return press(BotPlayer::wayOn(popup));
    // Whoever closes all at once skips the habits; a window that can't be closed falls to
    // StoryBot.
    if (!routine_.closesAllAtOnce && answersByHabit(popup)) return;
    if (!closes(popup)) StoryBot::answer(popup);
}

void RoutineBot::answerAfterLevel(const Popup& popup) {
    bool isWay = dynamic_cast<const WinPopup*>(&popup) || dynamic_cast<const LevelTargetsPopup*>(&popup);
    if (isWay && routine_.goesOn && wantsToPlay()) return press(BotPlayer::wayOn(popup));
    VisitBot::answerAfterLevel(popup);
}

void RoutineBot::goOn(const StoryTasks& tasks) {
    if (learn()) return;
    if (AbstractLobbyTutorial::isTutorialRunning()) return Input::simulate().key(Key::Back);
    if (!isRested()) return;
    if (wantsTask(tasks) && doTask(tasks)) return;
    if (wantsToPlay() && D::i<IGameSceneLoader>()->nextLevel()) return press(button("Play"));
    if (routineName_ == "seldom")
        arrivals_->endRareVisit();
    else
        arrivals_->endVisit(windows(), routineName_ == "hurries" || routineName_ == "evenings" ? 2 : 1);
    end("");
}

// A window or a talk may have led to a map, or to the night sky.
void RoutineBot::actElsewhere() {
    if (D::i<IPopupManager>()->activePopup() || DialogueManager::isConversationActive())
        return VisitBot::actElsewhere();
    if (!learn()) press(button("Back"));
}

}
