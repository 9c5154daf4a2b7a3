/*
 * Describes onClick by name, on top of the fields of Selectable.
 */
#include "engine/ui/Button.h"

namespace engine {

DESCRIBE(Button) {
    d.base<Selectable>();
    d.field("onClick", &Button::onClick);
}

}
