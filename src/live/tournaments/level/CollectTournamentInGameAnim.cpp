#include "live/tournaments/level/CollectTournamentInGameAnim.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(CollectTournamentInGameAnim) {
    d.base<Scriptlet>();
    d.field("look", &CollectTournamentInGameAnim::look);
    d.field("counter", &CollectTournamentInGameAnim::counter);
}

void CollectTournamentInGameAnim::onStart() {
    auto manager = D::i<ITournamentsManager>();
    auto hunt = manager ? manager->getCurrentTournamentByType<CollectTournamentController>() : nullptr;
    auto level = hunt ? std::dynamic_pointer_cast<CollectTournamentInGameController>(hunt->inGameController())
                      : nullptr;
    if (!level) return;
    level_ = level;
    level->scoreAdded.add({this, &CollectTournamentInGameAnim::scoreAdded});
}

void CollectTournamentInGameAnim::onDestroy() {
    if (auto level = level_.lock())
        level->scoreAdded.remove({this, &CollectTournamentInGameAnim::scoreAdded});
}

void CollectTournamentInGameAnim::scoreAdded(const Ref<CellPosition>& position) {
    constexpr double shownFor = 0.8;
    ++scoresToShow_;
    counter->text = Text::format("+ {0}", scoresToShow_);
    AudioManager::instance()->soundController().play("slice_counts");
    if (scoresToShow_ == 1) {
        auto place = position->node()->position();
        look->setPosition({place.x, place.y, look->position().z});
        look->setActive(true);
        Tween::alpha(look, 1, 0.1).from(0);
        Tween::scale(look, 1, 0.15).from(0.6f).ease(Ease::OutBack);
    } else {
        Tween::scale(counter->node(), 1, 0.15).from(1.2f).ease(Ease::OutQuad);
    }
    goes_.cancel();
    goes_ = Tween::call(node(), shownFor, {this, &CollectTournamentInGameAnim::onAnimationComplete});
}

void CollectTournamentInGameAnim::onAnimationComplete() {
    scoresToShow_ = 0;
    Tween::alpha(look, 0, 0.2).onComplete({this, [this] { look->setActive(scoresToShow_ > 0); }});
}

}
