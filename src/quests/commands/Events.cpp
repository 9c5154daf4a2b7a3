/*
 * Registers the fields of the two island events under capitalised names, which differ from those
 * of the C++ members.
 */
#include "quests/commands/Events.h"

namespace game {

DESCRIBE(TileSet) {
    d.field("Type", &TileSet::type);
    d.field("IsoActionEventType", &TileSet::isoActionEventType);
    d.field("IsoObjectName", &TileSet::isoObjectName);
    d.field("IsoObjectStateName", &TileSet::isoObjectStateName);
}
// Same field names as in TileSet; the default IsoActionEventType tells the two apart.
DESCRIBE(BuildOrdered) {
    d.field("Type", &BuildOrdered::type);
    d.field("IsoActionEventType", &BuildOrdered::isoActionEventType);
    d.field("IsoObjectName", &BuildOrdered::isoObjectName);
    d.field("IsoObjectStateName", &BuildOrdered::isoObjectStateName);
}

}
