/*
 * Registers FBIcon as a BaseLobbyIcon, with no fields of its own.
 */
#include "shop/spare/FBIcon.h"

namespace game {

DESCRIBE(FBIcon) { d.base<BaseLobbyIcon>(); }

}
