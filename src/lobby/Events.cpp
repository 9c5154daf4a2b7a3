#include "lobby/Events.h"

#include "core/eventbus/OptionalField.h"

namespace game {

DESCRIBE(IsoActionEvent) {
    d.field("Type", &IsoActionEvent::type);
    d.field("IsoActionEventType", &IsoActionEvent::isoActionEventType);
    optionalField(d, "IsoObjectName", &IsoActionEvent::isoObjectName);
    optionalField(d, "IdleEventType", &IsoActionEvent::idleEventType);
    optionalField(d, "Character", &IsoActionEvent::character);
    optionalField(d, "X", &IsoActionEvent::x);
    optionalField(d, "Y", &IsoActionEvent::y);
}

DESCRIBE(ImageSelectEvent) {
    d.field("Type", &ImageSelectEvent::type);
    d.field("IsoActionEventType", &ImageSelectEvent::isoActionEventType);
    d.field("Build", &ImageSelectEvent::isBuild);
    d.field("IsoObjectName", &ImageSelectEvent::isoObjectName);
}
DESCRIBE(ImageSelectHidden) {
    d.base<ImageSelectEvent>();
    d.field("IsoObjectStateName", &ImageSelectHidden::isoObjectStateName);
}

}
