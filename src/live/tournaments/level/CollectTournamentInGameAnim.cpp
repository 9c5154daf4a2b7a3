/*
 * Shows a running count over the place where target blocks burst. onStart() finds the hunt's
 * in-game controller and listens to its scoreAdded. Each burst raises scoresToShow_, and the first
 * of a run also places the look and starts the animation.
 */
#include "live/tournaments/level/CollectTournamentInGameAnim.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/motion/Animator.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(CollectTournamentInGameAnim) {
    d.base<Scriptlet>();
    d.field("look", &CollectTournamentInGameAnim::look);
    d.field("counter", &CollectTournamentInGameAnim::counter);
    // The count goes back to 0 only through this call. Without it no later burst would be a first
    // one, and the label would never be placed or started again.
    d.call("OnAnimationComplete", &CollectTournamentInGameAnim::onAnimationComplete);
}

void CollectTournamentInGameAnim::onStart() {
    auto manager = D::i<ITournamentsManager>();
    auto hunt = manager ? manager->getCurrentTournamentByType<CollectTournamentController>() : nullptr;
    auto level = hunt ? std::dynamic_pointer_cast<CollectTournamentInGameController>(hunt->inGameController())
                      : nullptr;
    // With no hunt, or no level of it, nothing is listened to.
    if (!level) return;
    level_ = level;
    listen(level->scoreAdded, {this, &CollectTournamentInGameAnim::scoreAdded});
}

// While it is seen it stays where it is, and only counts on.
void CollectTournamentInGameAnim::scoreAdded(const Ref<CellPosition>& position) {
    // Three bursts in one showing read + 1, + 2, + 3. This isn't the level's total, which is in
    // the controller's scores.
    counter->text = Text::format("+ {0}", ++scoresToShow_);
    AudioManager::instance()->soundController().play("slice_counts");
    Tween::scale(counter->node(), 1, 0.15).from(1.2f).ease(Ease::OutQuad);
    if (scoresToShow_ > 1) return;
    auto place = position->node()->position();
    // Only x and y come from the cell; the look keeps its own depth.
    look->setPosition({place.x, place.y, look->position().z});
    node()->get<Animator>()->setTrigger(isGoal() ? "ShowTargetAnim" : "ShowAnim");
}

bool CollectTournamentInGameAnim::isGoal() const {
    auto session = S::di<AbstractInGameCycleController>().as<BaseInGameCycleController>();
    auto hunt = D::i<ITournamentsManager>()->getCurrentTournamentByType<CollectTournamentController>();
    // Goals that are cells are passed over. Without a session the plain ShowAnim is played.
    return session && std::ranges::any_of(session->currentWinConditions(), [&](auto& goal) {
               return !goal->isCell() && goal->isMatchedTarget(hunt->targetBlock);
           });
}

}
