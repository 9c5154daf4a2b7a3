/*
 * Registers the one field of a sound that forwards to another.
 */
#include "ui/spare/ProxySound.h"

namespace game {

DESCRIBE(ProxySound) {
    d.base<AbstractSound>();
    d.field("actualSound", &ProxySound::actualSound);
}

}
