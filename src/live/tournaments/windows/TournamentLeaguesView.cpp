/*
 * Turns the name of a league into its index in the fixed list and takes the sprite at that index,
 * so `flags` has to be filled in the order of `leagues`.
 */
#include "live/tournaments/windows/TournamentLeaguesView.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(TournamentLeaguesView) {
    d.base<Scriptlet>();
    d.field("flags", &TournamentLeaguesView::flags);
    d.field("title", &TournamentLeaguesView::title);
}

std::optional<int> TournamentLeaguesView::rankOf(std::string_view league) {
    auto found = std::ranges::find(leagues, league);
    return found == leagues.end() ? std::nullopt : std::optional(int(found - leagues.begin()));
}

void TournamentLeaguesView::show(std::string_view league) {
    auto rank = rankOf(league);
    // A rank past the end of `flags` counts as unknown too: with five sprites, "Platinum" (rank 5)
    // hides the node.
    bool isKnown = rank && size_t(*rank) < flags.size();
    node()->setActive(isKnown);
    if (isKnown) node()->get<Image>()->sprite = flags[size_t(*rank)];
    if (title) title->text = isKnown ? Localization::get("league_" + Text::lower(league)) : "";
}

}
