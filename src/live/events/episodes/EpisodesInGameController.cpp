/*
 * Carries the course of a level to the feast: its start, its win, and its loss or being left,
 * which count as the same here. Each handler asks first whether the level in play is one of the
 * feast's own, and drops the news if it isn't.
 */
#include "live/events/episodes/EpisodesInGameController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "presentation/scenarios/LoseScenario.h"

namespace game {

DESCRIBE(EpisodesInGameController) { d.base<Scriptlet>(); }

bool EpisodesInGameController::isOwnLevel() const {
    auto session = S::di<AbstractInGameCycleController>();
    return session && session->currentLvl() && eventController()->isTargetLevel(*session->currentLvl());
}

void EpisodesInGameController::onActivateEvent() {
    listen<LevelStarted>({this, [this](const LevelStarted&) {
                              if (isOwnLevel()) eventController()->onFirstMove();
                          }});
    listen<LevelWon>({this, [this](const LevelWon&) {
                          if (isOwnLevel()) eventController()->onLevelWon();
                      }});
    listen<LevelLost>({this, [this](const LevelLost&) { onLost(); }});
    listen<LevelLeft>({this, [this](const LevelLeft&) { onLost(); }});
}

// Where lamps go out the player sees that, in place of the popup of a loss.
void EpisodesInGameController::onLost() {
    if (!isOwnLevel()) return;
    auto session = S::di<AbstractInGameCycleController>();
    auto loss = session->node()->get<LoseScenario>();
    // This has to come before onLevelLost(), as the stake is read from tempProgress while it still
    // stands. With 2 lamps at stake the usual popup is held back; with 0 it stays.
    if (loss && eventController()->tempProgress > 0) loss->isShowLosePopup = false;
    eventController()->onLevelLost();
}

}
