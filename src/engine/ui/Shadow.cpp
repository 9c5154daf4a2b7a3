/*
 * Registers a shadow's settings by name; nothing is drawn here.
 */
#include "engine/ui/Shadow.h"

namespace engine {

DESCRIBE(Shadow) {
    d.base<Scriptlet>();
    d.field("colour", &Shadow::colour);
    d.field("offset", &Shadow::offset);
    d.field("outline", &Shadow::outline);
}

}
