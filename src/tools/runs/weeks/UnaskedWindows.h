// Counts the windows that come without being asked for, from one level to the next. None is what a touch has opened, what the
// last level earned, and what the story shows.
#pragma once

#include "core/game.h"
#include "engine/base/Ref.h"

namespace game {

class Popup;

class UnaskedWindows {
public:
    void look(); // once a frame
    void onOpened(const Ref<Popup>& popup);
    void onLevel() { names_.clear(); }
    void onPutAway(double seconds); // the phone, with the next frame

    std::string complaint() const; // empty: there were not too many

private:
    static constexpr double answering = 1.5; // seconds in which the game answers a touch
    static constexpr size_t most = 2;
    double lastTouch_ = -answering;
    std::vector<std::string> names_;
    bool isCounted_ = false; // what the island opens now
};

}
