/*
 * Registers the track by name, on top of Scriptlet's own description.
 */
#include "presentation/sound/BackgroundMusic.h"

namespace game {

DESCRIBE(BackgroundMusic) {
    d.base<Scriptlet>();
    d.field("track", &BackgroundMusic::track);
}

}
