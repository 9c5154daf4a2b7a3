/*
 * Describes the short name once for the sounds built on it.
 */
#include "ui/sound/AbstractSound.h"

namespace game {

DESCRIBE(AbstractSound) {
    d.base<Scriptlet>();
    d.field("shortName", &AbstractSound::shortName);
}

}
