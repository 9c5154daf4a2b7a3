/*
 * Places the row of tournament signs anew each frame, so it follows when a sign before it comes or
 * goes.
 */
#include "live/tournaments/level/TournamentSigns.h"

namespace game {

DESCRIBE(TournamentSigns) {
    d.base<Scriptlet>();
    d.field("others", &TournamentSigns::others);
    d.field("row", &TournamentSigns::row);
}

void TournamentSigns::onFrame() {
    constexpr float lineWidth = 200; // smaller ones stand at a corner
    // Hidden signs, and those up to 200 wide, leave the line free.
    bool isTaken = std::ranges::any_of(others->children(), [](SceneNode* sign) {
        auto rect = sign->get<UiRect>();
        return sign->isActive() && rect && rect->size().x > lineWidth;
    });
    bool isBesideGoals = node()->get<UiRect>()->anchorMin().x == 0; // where these lie above the board
    // Beside the goals the row moves right by 340, otherwise down by 62.
    Vec2 step = !isTaken ? Vec2() : isBesideGoals ? Vec2(340, 0) : Vec2(0, -62);
    row->get<UiRect>()->setAnchoredPosition(step);
}

}
