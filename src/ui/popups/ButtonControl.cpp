/*
 * Calls the virtual click() on a button press or on the described "Click" call.
 */
#include "ui/popups/ButtonControl.h"

#include "engine/ui/Button.h"

namespace game {

DESCRIBE(ButtonControl) {
    d.base<Scriptlet>();
    d.call("Click", &ButtonControl::click);
}

void ButtonControl::onCreate() {
    if (auto button = node()->get<Button>()) button->onClick.add({this, &ButtonControl::click});
}

}
