// Sees to it that the bundles are on the device without which the player can't go on: those that the progress needs, and
// that of the player's level.
#pragma once

#include "core/settings/ScenesContainer.h"

namespace game {

class UserDataBundleVerifier {
public:
    // True when something has to be fetched first: then the downloading scene opens, and leads to `returnTo`.
    static bool verify(SceneType returnTo);
};

}
