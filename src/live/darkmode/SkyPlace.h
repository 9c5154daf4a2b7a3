// How far the player is in the night sky: so many constellations are whole, so many stars of the next one are lit, and for the star
// behind them so many levels are won. All of it counts together, and of two devices that of the one that is further.
#pragma once

#include "core/game.h"

namespace game {

struct SkyPlace {
    static constexpr const char* pref = "dm_place";

    int completed = 0, star = 0, level = 0;
    std::string constellation; // its id

    static SkyPlace read(const std::string& text);
    std::string text() const; // "1 2 0 boot"
    bool isFurtherThan(const SkyPlace& other) const;
};

}
