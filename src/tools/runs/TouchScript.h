// Touches of a file, by frame:
//
//   60 tap 640 360       # points are pixels from the lower left
//   90 press 200 300
//   95 drag 300 300
//   96 release
//   99 press 600 300 1    # a second finger
//   120 wheel 0 2         # two steps up
//   130 back              # the button of the phone
//   200 away 7200         # it is put away, and taken up again after two hours
#pragma once

#include "core/game.h"
#include "engine/base/Vec2.h"

namespace game {

class TouchScript {
public:
    TouchScript() = default;
    // Throws an Error with the line that can't be read.
    explicit TouchScript(const std::string& text);

    // Does what stands for this frame; ask before it.
    void play(int frame) const;

private:
    struct Entry {
        std::string act;
        Vec2 point;
        int finger = 0;
        double seconds = 0; // away
    };
    std::multimap<int, Entry> entries_;
};

}
