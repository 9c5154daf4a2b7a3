// Pictures of a moment of the game, every few frames from an event on, and the processor's time for each frame:
//
//   start   the level has begun          move    the last act of --play has reached the game
//   rest    the player may move          win     the last goal is reached and the board at rest
//   loss    the moves are over           popup   one opens
//   launch  the very first frame         change  of the scene begins
//
// "loss+0.5" begins half a second after it.
#pragma once

#include "tools/runs/RunArguments.h"

namespace engine {
class Engine;
}

namespace game {

class PictureSeries {
public:
    // Throws an Error when there is no such event.
    explicit PictureSeries(const RunArguments& arguments);

    // Steps the game by one frame. False when the last picture was taken; then it prints the times.
    bool step(Engine& engine, double seconds, bool isMovePlayed);

private:
    bool hasBegun(bool isMovePlayed);

    const RunArguments& arguments_;
    std::string event_;
    double delay_ = 0;
    bool hasStood_ = false; // a scene of the game, without a change
    int frame_ = -1;        // since the event; before it below 0
    std::string times_;
};

}
