/*
 * Describes the settings on a picture: FlyingRewardAnimation reads the preset and the amount, and
 * hands the destination name to FlyingReward.
 */
#include "goods/views/FlyingRewardDescriptionComponent.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(FlyingRewardDescriptionComponent) {
    d.base<Scriptlet>();
    d.field("destinationName", &FlyingRewardDescriptionComponent::destinationName);
    d.field("presetName", &FlyingRewardDescriptionComponent::presetName);
    d.field("amount", &FlyingRewardDescriptionComponent::amount);
}

}
