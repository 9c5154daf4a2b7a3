// Does acts one after the other, each as soon as the game is ready for it, whatever the times of the game are.
#pragma once

#include "core/acts/Act.h"

namespace game {

class ActScript {
public:
    explicit ActScript(std::vector<std::shared_ptr<Act>> acts = {}) : acts_(std::move(acts)) {}

    // Once a frame, before it. Throws an Error when an act can't be done at all.
    void play();
    // The last act has just reached the game. True from then on, never without acts.
    bool isPlayed() const { return !acts_.empty() && next_ == acts_.size() && frame_ >= reached_; }
    // Which act is still to come, and what it waits for; empty: all were done.
    std::string rest() const;

private:
    std::vector<std::shared_ptr<Act>> acts_;
    size_t next_ = 0;
    int frame_ = 0, begun_ = 0, reached_ = 0, end_ = 0; // of the last one that began
    double readySince_ = -1;
};

}
