/*
 * Pairs the members of the lobby's events with the text names they are described by. The structs
 * hold the values and their defaults, and a derived event takes over the pairs of its base. The
 * text names stand on their own: renaming a member doesn't change them, and a new member stays
 * undescribed until it is added here.
 */
#include "lobby/Events.h"

#include "core/eventbus/OptionalField.h"

namespace game {

DESCRIBE(LobbyInitialized) {
    d.field("Type", &LobbyInitialized::type);
    d.field("arg1", &LobbyInitialized::arg1);
}
// Its Type defaults to the name of LobbyInitialized, not to its own eventName, so the two share a
// Type and differ in their second field.
DESCRIBE(LobbyAssetBundleVariant) {
    d.field("Type", &LobbyAssetBundleVariant::type);
    d.field("BundleType", &LobbyAssetBundleVariant::bundleType);
}

DESCRIBE(RateClicked) { d.field("CurrentRaing", &RateClicked::rating); }
DESCRIBE(RateFeedbackClosed) { d.field("TypedText", &RateFeedbackClosed::typedText); }

// Only the first two fields have a value in every case. An event from goTo() has a character and a
// tile but no object name; one from buildCompleted() has the object name and none of the others.
DESCRIBE(IsoActionEvent) {
    d.field("Type", &IsoActionEvent::type);
    d.field("IsoActionEventType", &IsoActionEvent::isoActionEventType);
    optionalField(d, "IsoObjectName", &IsoActionEvent::isoObjectName);
    optionalField(d, "IdleEventType", &IsoActionEvent::idleEventType);
    optionalField(d, "Character", &IsoActionEvent::character);
    optionalField(d, "X", &IsoActionEvent::x);
    optionalField(d, "Y", &IsoActionEvent::y);
}

// By default it carries the Type of an IsoActionEvent, with "ImageSelectUI" as the action.
// ImageSelectShown adds no members and inherits this description.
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

DESCRIBE(SelectUITutorialBaseEvent) {
    d.field("event", &SelectUITutorialBaseEvent::event);
    d.field("target", &SelectUITutorialBaseEvent::target);
    d.field("clickTarget", &SelectUITutorialBaseEvent::clickTarget);
}
DESCRIBE(SelectUITutorialUserClick) {
    using T = SelectUITutorialUserClick;
    d.field("target", &T::target);
    d.field("clickTarget", &T::clickTarget);
    d.field("clickStartPosX", &T::clickStartPosX);
    d.field("clickStartPosY", &T::clickStartPosY);
    d.field("clickEndPosX", &T::clickEndPosX);
    d.field("clickEndPosY", &T::clickEndPosY);
    d.field("clickMaxWorldDeviation", &T::clickMaxWorldDeviation);
    d.field("clickMaxScreenDeviation", &T::clickMaxScreenDeviation);
    d.field("clickHitTarget", &T::clickHitTarget);
    d.field("clickSwiptedOutOfTarget", &T::clickSwipedOutOfTarget);
    d.field("clickDuration", &T::clickDuration);
}

}
