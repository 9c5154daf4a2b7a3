// Counts the windows that come without being asked for, from one arrival at the island to the next. None is what a touch has
// opened, and what the story shows.
#pragma once

#include "core/game.h"
#include "engine/base/Ref.h"

namespace game {

class Popup;

class UnaskedWindows {
public:
    void look(); // once a frame
    void onOpened(const Ref<Popup>& popup);
    void onArrival();
    void onPutAway(double seconds) { lastTouch_ += seconds; } // the phone, with the next frame

    std::string complaint() const; // empty: there were not too many
    int arrivalsAfterWon() const { return afterWon_; }
    int quietOnes() const { return quiet_; } // of those: without any

private:
    static constexpr double answering = 1.5; // seconds in which the game answers a touch
    static constexpr size_t most = 3;
    double lastTouch_ = -answering;
    std::vector<std::string> names_;
    bool isCounted_ = false; // what the island opens now
    bool hasWon_ = false;    // the level before
    int afterWon_ = 0, quiet_ = 0;
};

}
