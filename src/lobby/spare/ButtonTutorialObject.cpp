/*
 * Describes the two button fields and the interface that the scriptlet implements.
 */
#include "lobby/spare/ButtonTutorialObject.h"

namespace game {

DESCRIBE(ButtonTutorialObject) {
    d.base<Scriptlet>().implements<ITutorialObject>();
    d.field("button", &ButtonTutorialObject::button_);
    d.field("closeButton", &ButtonTutorialObject::closeButton_);
}

}
