/*
 * Describes the two views, the reward's as derived from the plain one.
 */
#include "lobby/spare/GameResourceView.h"

namespace game {

DESCRIBE(GameResourceView) { d.base<Scriptlet>(); }
DESCRIBE(GameResourceRewardView) { d.base<GameResourceView>(); }

}
