// Does acts one after the other, each as soon as the game is ready for it, whatever the times of the game are.
#pragma once

#include "core/acts/Act.h"

namespace game {

class ActScript {
public:
    // `isSeen`: somebody looks on, who sees what is there before each act.
    explicit ActScript(std::vector<std::shared_ptr<Act>> acts = {}, bool isSeen = true)
        : acts_(std::move(acts)), isSeen_(isSeen) {}

    // Once a frame, before it. Throws an Error when an act can't be done at all.
    void play();
    // The last act has just reached the game. True from then on, never without acts.
    bool isPlayed() const;
    // Which act is still to come, and what it waits for; empty: all were done.
    std::string rest() const;
    size_t left() const { return acts_.size() - next_; } // that haven't begun
    std::string obstacle() const; // what the next act waits for now; empty while another one is at work

private:
    std::vector<std::shared_ptr<Act>> acts_;
    bool isSeen_;
    size_t next_ = 0;
    int frame_ = 0, begun_ = 0; // in which the last one began
    double readySince_ = -1;
};

}
