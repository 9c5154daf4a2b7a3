/*
 * Registers the style's four fields by name, on top of what Scriptlet describes.
 */
#include "presentation/scene/PlaceStyle.h"

namespace game {

DESCRIBE(PlaceStyle) {
    d.base<Scriptlet>();
    d.field("track", &PlaceStyle::track);
    d.field("frame", &PlaceStyle::frame);
    d.field("flowers", &PlaceStyle::flowers);
    d.field("looks", &PlaceStyle::looks);
}

}
