/*
 * Waves a league's flag by going through its three pictures in a loop. The picture follows from
 * the league's rank and the time alone, so no state is kept between frames.
 */
#include "live/tournaments/lobby/LeagueStateChanger.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(LeagueStateChanger) {
    d.base<BaseIsoFieldObject>();
    d.field("flag", &LeagueStateChanger::flag);
    d.field("pictures", &LeagueStateChanger::pictures);
}

void LeagueStateChanger::onStart() {
    if (auto field = S::di<IsoFieldController>()) field->tiles().place(*isoObject()); // people walk round it
}

void LeagueStateChanger::onFrame() {
    constexpr double shownFor = 0.14; // seconds, each picture
    constexpr size_t ofEach = 3;
    // A new league goes before the present one as soon as it is known.
    auto& league = controller_->newLeague().empty() ? controller_->myLeague() : controller_->newLeague();
    auto rank = TournamentLeaguesView::rankOf(league);
    flag->node()->setActive(rank.has_value());
    // Rank 2 has pictures 6 to 8. At 0.30 seconds 0.30 / 0.14 gives 2, so picture 8 is shown.
    if (rank) flag->sprite = pictures[size_t(*rank) * ofEach + size_t(Time::now() / shownFor) % ofEach];
}

}
