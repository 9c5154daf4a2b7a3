// Makes the first picture of the island as dark as the island itself will be.
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class NightPicture : public Scriptlet {
public:
    static constexpr const char* nightPref = "islandNight"; // there while the island has night

    Colour nightColor; // of the image beside it

    void onCreate() override;
    static void describe(Describe<NightPicture>&);
};

}
