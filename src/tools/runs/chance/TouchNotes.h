// Writes down what touches the game, in lines that a TouchScript plays again.
#pragma once

#include "core/game.h"

namespace game {

class TouchNotes {
public:
    void look(int frame); // after each, counted from 1
    const std::string& text() const { return text_; }

private:
    std::string text_;
};

}
