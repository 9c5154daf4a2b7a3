/*
 * Lets the base class take over the text, then sets it again between italic tags if it is marked
 * as italic.
 */
#include "dialogue/spare/VexelUIResponseButton.h"

namespace game {

DESCRIBE(VexelUIResponseButton) { d.base<ResponseButton>(); }

void VexelUIResponseButton::setFormattedText(const FormattedText& text) {
    ResponseButton::setFormattedText(text);
    if (text.italic) setText("<i>" + text.text + "</i>");
}

}
