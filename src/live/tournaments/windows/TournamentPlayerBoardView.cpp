#include "live/tournaments/windows/TournamentPlayerBoardView.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

DESCRIBE(TournamentPlayerBoardView) {
    using T = TournamentPlayerBoardView;
    d.base<Scriptlet>();
    d.field("playerName", &T::playerName);
    d.field("playerNameGold", &T::playerNameGold);
    d.field("playerPlace", &T::playerPlace);
    d.field("scores", &T::scores);
    d.field("playerAvatarParent", &T::playerAvatarParent);
    d.field("bestPlaces", &T::bestPlaces);
    d.field("place10right", &T::place10right);
    d.field("league", &T::league);
}

void TournamentPlayerBoardView::initFields(const TournamentTeamStatController::TeamStat& person, int index) {
    std::string name = person.gameName;
    if (name.empty() && person.thisPlayer) name = Localization::get("tour_you");
    if (auto letters = Text::letters(name); letters.size() > longestName)
        name = Text::fromLetters(letters.substr(0, longestName - 1)) + "...";
    playerName->text = playerNameGold->text = name;
    playerName->node()->setActive(!person.goldenTicket);
    playerNameGold->node()->setActive(person.goldenTicket);
    playerPlace->text = std::to_string(index + 1);
    playerPlace->node()->setActive(index >= int(bestPlaces.size()));
    for (size_t i = 0; i < bestPlaces.size(); ++i) bestPlaces[i]->setActive(int(i) == index);
    place10right->setActive(index >= int(bestPlaces.size()) && index < 10);
    scores->text = std::to_string(person.score);
    league->show(person.league);
    auto avatars = D::i<UserAvatarContainer>();
    if (!avatars) return;
    bool hasFace = !person.photo.empty() && person.photo != "nil";
    auto view = person.thisPlayer ? avatars->createCurrentAvatarView(playerAvatarParent)
                                  : avatars->createView(hasFace ? person.photo : avatars->items[0].name,
                                                        playerAvatarParent);
    if (!view) return;
    view->setGoldenFrame(person.goldenTicket);
    view->removeAllListeners();
}

}
