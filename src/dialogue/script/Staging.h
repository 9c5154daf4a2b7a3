// Who stands where while people talk. The captain stands left and all others right; as long as he isn't there, the first
// one stands left. Who speaks takes the place of whoever stood there, and the one opposite listens.
#pragma once

#include "core/game.h"

namespace game {

class Staging {
public:
    struct Place {
        bool isLeft;
        int listener;
    };
    // `next`: the next other one who speaks; 0 for nobody.
    Place speak(int speaker, int next);
    void leave(int person);                   // nobody stands there until somebody else speaks
    int lastSpeaker() const { return last_; } // 0 before the first

private:
    int left_ = 0, right_ = 0, last_ = 0;
};

}
