#include "live/tournaments/windows/TournamentLeaguesView.h"

namespace game {

DESCRIBE(TournamentLeaguesView) {
    d.base<Scriptlet>();
    d.field("flags", &TournamentLeaguesView::flags);
}

std::optional<int> TournamentLeaguesView::rankOf(std::string_view league) {
    auto found = std::ranges::find(leagues, league);
    return found == leagues.end() ? std::nullopt : std::optional(int(found - leagues.begin()));
}

void TournamentLeaguesView::show(std::string_view league) {
    auto rank = rankOf(league);
    bool isKnown = rank && size_t(*rank) < flags.size();
    node()->setActive(isKnown);
    if (isKnown) node()->get<Image>()->sprite = flags[size_t(*rank)];
}

}
