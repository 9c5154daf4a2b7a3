/*
 * Lists the light's colour and intensity as its described fields.
 */
#include "engine/draw/Light.h"

namespace engine {

DESCRIBE(Light) {
    d.base<Scriptlet>();
    d.field("colour", &Light::colour);
    d.field("intensity", &Light::intensity);
}

}
