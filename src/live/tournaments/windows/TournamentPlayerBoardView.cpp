/*
 * Fills one row of the board from a person's data and an index that counts from 0. Whether there
 * are points, and how the index compares with the size of `bestPlaces` and with 10, decides which
 * nodes are seen. The face comes last: without a container of avatars the row ends there, with its
 * texts already in place.
 */
#include "live/tournaments/windows/TournamentPlayerBoardView.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/PlayerName.h"
#include "engine/base/Text.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "ui/view/NumberText.h"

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
    d.field("counted", &T::counted);
}

void TournamentPlayerBoardView::initFields(const TournamentTeamStatController::TeamStat& person, int index) {
    std::string name = PlayerName::shown(person.gameName);
    if (name.empty()) name = Localization::get(person.thisPlayer ? "tour_you" : "tour_somebody");
    // Up to 13 letters stay whole. Of 14 or more, the first 12 are kept and the dots follow.
    if (auto letters = Text::letters(name); letters.size() > longestName)
        name = Text::fromLetters(letters.substr(0, longestName - 1)) + "...";
    playerName->text = playerNameGold->text = name;
    playerName->node()->setActive(!person.goldenTicket);
    playerNameGold->node()->setActive(person.goldenTicket);
    constexpr int inTheMiddle = 10;
    int best = int(bestPlaces.size());
    // With three nodes in `bestPlaces`, indexes 0 to 2 show their node, 3 to 9 the number with
    // `place10right`, and 10 onwards the number alone. Without points a dash takes the place of
    // the number, whatever the index.
    bool hasPlace = person.score > 0, isBest = hasPlace && index < best;
    playerPlace->text = hasPlace ? std::to_string(index + 1) : "–";
    playerPlace->node()->setActive(!isBest);
    for (int i = 0; i < best; ++i) bestPlaces[size_t(i)]->setActive(isBest && i == index);
    place10right->setActive(hasPlace && !isBest && index < inTheMiddle);
    scores->text = NumberText::of(person.score);
    // An index into `counted`, whose order is therefore fixed: few, more, best. Without points
    // none of them is shown.
    int size = isBest ? 2 : index < inTheMiddle ? 1 : 0;
    for (int i = 0; i < int(counted.size()); ++i) counted[size_t(i)]->setActive(hasPlace && i == size);
    auto avatars = D::i<UserAvatarContainer>();
    if (!avatars) return;
    // The text "nil" means no photo, just as an empty one does. Another person then gets the first
    // item of the container, which must have one.
    bool hasFace = !person.photo.empty() && person.photo != "nil";
    auto view = person.thisPlayer ? avatars->createCurrentAvatarView(playerAvatarParent)
                                  : avatars->createView(hasFace ? person.photo : avatars->items[0].name,
                                                        playerAvatarParent);
    if (!view) return;
    view->setGoldenFrame(person.goldenTicket);
    view->removeAllListeners();
}

}
