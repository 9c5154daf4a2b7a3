// Shows another game of the makers, and the way to it. Who went there isn't asked again for a day.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class RetargetPopup : public VexelUIPopup {
public:
    static constexpr const char* forbiddenUntil = "retargetForbidUntil"; // a setting: Unix time

    std::string bundleId; // of that game
    std::string storeApp,
        storePage; // links that lack it at their end: for the store's app, and for all other devices

    void onPlayButtonClick();

    static void describe(Describe<RetargetPopup>&);
};

}
