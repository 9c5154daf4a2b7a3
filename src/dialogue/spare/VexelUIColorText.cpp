/*
 * Exchanges the colour of a label and puts the former one back. applyColor stores the old colour
 * in the same step in which it sets the new one.
 */
#include "dialogue/spare/VexelUIColorText.h"

namespace game {

DESCRIBE(VexelUIColorText) {
    d.base<Scriptlet>();
    d.field("color", &VexelUIColorText::color);
    d.field("text", &VexelUIColorText::text);
    d.call("ApplyColor", &VexelUIColorText::applyColor);
    d.call("UndoColor", &VexelUIColorText::undoColor);
}

void VexelUIColorText::onCreate() {
    if (!text) text = node()->inChildren<Label>(Inactive::Include);
    // Stored already here, so that undoColor without an earlier applyColor changes nothing.
    if (text) originalColor_ = text->colour;
}

void VexelUIColorText::applyColor() {
    if (text) originalColor_ = std::exchange(text->colour, color);
}

void VexelUIColorText::undoColor() {
    if (text) text->colour = originalColor_;
}

}
