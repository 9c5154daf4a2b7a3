/*
 * Names the kinds of action and the fields of their parameters for the description. All kinds
 * share one flat set of fields, with actionType telling them apart. Each field's string equals its
 * member's name, so a member that is renamed needs a decision about its string.
 */
#include "dialogue/IsoActionParams.h"

namespace game {

DESCRIBE_ENUM(IsoActionType, Animate, Move, Rotate, TeleportOnTile, Cancel, SwitchRig, SwitchToDefaultRig,
              SetAnimBool, CrossFade, Wait);

DESCRIBE(IsoActionParams) {
    d.field("actionType", &IsoActionParams::actionType);
    d.field("x", &IsoActionParams::x);
    d.field("y", &IsoActionParams::y);
    d.field("randomRadiusMin", &IsoActionParams::randomRadiusMin);
    d.field("randomRadiusMax", &IsoActionParams::randomRadiusMax);
    d.field("time", &IsoActionParams::time);
    d.field("isWaitExitAnimation", &IsoActionParams::isWaitExitAnimation);
    d.field("waitingTime", &IsoActionParams::waitingTime);
    d.field("direction", &IsoActionParams::direction);
    d.field("trigger", &IsoActionParams::trigger);
    d.field("barkGroup", &IsoActionParams::barkGroup);
    d.field("boolParam", &IsoActionParams::boolParam);
}

}
