/*
 * Registers the seven fields of a sequence, each under a string equal to its member's name; the
 * two are separate, so renaming a member doesn't change the string.
 */
#include "dialogue/IsoActionSequence.h"

namespace game {

DESCRIBE(IsoActionSequence) {
    d.field("sequenceName", &IsoActionSequence::sequenceName);
    d.field("performerName", &IsoActionSequence::performerName);
    d.field("delay", &IsoActionSequence::delay);
    d.field("endMessage", &IsoActionSequence::endMessage);
    d.field("duration", &IsoActionSequence::duration);
    d.field("skipEnableCheck", &IsoActionSequence::skipEnableCheck);
    d.field("actions", &IsoActionSequence::actions);
}

}
