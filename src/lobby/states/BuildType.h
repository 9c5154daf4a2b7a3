// How a new state of a thing appears.
#pragma once

namespace game {

enum class BuildType {
    None,
    BuildingObject, // a building site stands there while the build runs
    Fall,
    Alpha,      // fades in over the old one
    CrossAlpha, // while the old one fades out
    CrossRiseAlpha,
    SpineAnim, // grows on its bones
    CrossFade, // an animator of the view shows it
    CrossFadeWithBuildingObject,
};

}
