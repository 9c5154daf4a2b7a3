/*
 * Describes a marker scriptlet that adds no fields of its own.
 */
#include "ui/sound/LobbyMusic.h"

namespace game {

DESCRIBE(LobbyMusic) { d.base<Scriptlet>(); }

}
