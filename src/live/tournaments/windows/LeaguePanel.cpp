/*
 * Marks one league among the flags and slides the card to it from the former one; with an unknown
 * league the card is hidden and the flags stay as they were.
 */
#include "live/tournaments/windows/LeaguePanel.h"

#include "engine/motion/Tween.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"

namespace game {

DESCRIBE(LeaguePanel) {
    d.base<Scriptlet>();
    d.field("flags", &LeaguePanel::flags);
    d.field("card", &LeaguePanel::card);
}

void LeaguePanel::updateLeaguePanelView(const std::string& league, const std::string& from) {
    constexpr double flagComesDown = 1.5;
    auto rank = TournamentLeaguesView::rankOf(league), before = TournamentLeaguesView::rankOf(from);
    card->setActive(rank.has_value());
    if (!rank) return;
    for (size_t i = 0; i < flags.size(); ++i) {
        auto image = flags[i]->get<Image>();
        image->colour.a = int(i) > *rank ? 0.5f : 1;
        float size = int(i) == *rank ? 1.14f : 1;
        flags[i]->setLocalScale({size, size, 1});
    }
    float x = flags[size_t(*rank)]->localPosition().x;
    auto place = card->localPosition();
    card->setLocalPosition({before ? flags[size_t(*before)]->localPosition().x : x, place.y, place.z});
    // The delay equals the length of TournamentLeagueUpdate::unrollFlag(), 0.3 + 0.4 + 4 * 0.2 =
    // 1.5 seconds, so the card sets off when the big flag is at rest.
    if (before && before != rank)
        Tween::moveLocalX(card, x, 0.3).delay(flagComesDown).ease(Ease::InOutQuad).realTime();
}

}
