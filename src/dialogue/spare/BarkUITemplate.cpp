/*
 * Registers the label through which the bubble's text is read and written.
 */
#include "dialogue/spare/BarkUITemplate.h"

namespace game {

DESCRIBE(BarkUITemplate) {
    d.base<Scriptlet>();
    d.field("label", &BarkUITemplate::label);
}

}
