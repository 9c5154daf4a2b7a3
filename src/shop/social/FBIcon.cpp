/*
 * Describes FBIcon as a BaseLobbyIcon without fields of its own.
 */
#include "shop/social/FBIcon.h"

namespace game {

DESCRIBE(FBIcon) { d.base<BaseLobbyIcon>(); }

}
