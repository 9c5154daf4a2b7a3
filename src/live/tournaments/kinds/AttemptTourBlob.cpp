#include "live/tournaments/kinds/AttemptTourBlob.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/kinds/AttemptTournamentInGameController.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(AttemptTourBlob) {
    d.base<Blob>();
    d.field("medals", &AttemptTourBlob::medals);
    d.field("counter", &AttemptTourBlob::counter);
}

// The popup of the win waits as long as it is seen.
void AttemptTourBlob::display() {
    auto tournaments = D::i<ITournamentsManager>();
    auto tournament =
        tournaments ? tournaments->getCurrentTournamentByType<AttemptTournamentController>() : nullptr;
    if (!tournament) return destroySelf();
    auto& level = static_cast<AttemptTournamentInGameController&>(*tournament->inGameController());
    int reward = level.blobScores();
    medals->show(reward ? CupsView::Cups(level.blobMedal()) : CupsView::Cups::Participation);
    counter->text = NumberText::of(reward);
    counter->node()->setActive(reward);
    Blob::display();
    onBlobShown();
    Tween::scale(node(), 1, 0.25).from(0.6f).ease(Ease::OutBack).realTime();
    Tween::alpha(node(), 1, 0.2).from(0).realTime();
    Tween::call(
        node(), shownFor,
        {this,
         [this] {
             finishDisplayEvent.raise(this);
             Tween::alpha(node(), 0, 0.25).realTime().onComplete({this, &AttemptTourBlob::destroySelf});
         }})
        .realTime();
}

}
