/*
 * Registers the names under which the friends' nodes and their score labels are filled in.
 */
#include "social/level/BvLevelCompleteFriendsGO.h"

namespace game {

DESCRIBE(BvLevelCompleteFriend) {
    d.base<Scriptlet>();
    d.field("ScoreLabel", &BvLevelCompleteFriend::scoreLabel);
}
DESCRIBE(BvLevelCompleteFriendsGO) {
    d.base<Scriptlet>();
    d.field("Friends", &BvLevelCompleteFriendsGO::friends);
}

}
