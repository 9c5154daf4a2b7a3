/*
 * Describes the fields of a constellation by name; only the key of its name also carries the tags
 * "names" and "texts".
 */
#include "live/darkmode/Constellation.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(ConstellationRef) {
    d.field("id", &ConstellationRef::id);
    d.field("nameLocalizationKey", &ConstellationRef::nameLocalizationKey).tag("names", "texts");
    d.field("description", &ConstellationRef::description);
    d.field("stars", &ConstellationRef::stars);
    d.field("pathToConstellation", &ConstellationRef::pathToConstellation);
}

}
