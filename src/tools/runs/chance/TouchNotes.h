// Writes down what touches the game, in lines that a TouchScript plays again.
#pragma once

#include "core/game.h"

namespace game {

class TouchNotes {
public:
    void look(int frame);                      // after each, counted from 1
    void onPutAway(int frame, double seconds); // the phone, before that frame
    const std::string& text() const { return text_; }

private:
    std::string text_;
};

}
