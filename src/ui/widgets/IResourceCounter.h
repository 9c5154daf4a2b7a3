// Where an amount of the player's is seen. What lets a reward fly there freezes it in the frame that pays the reward.
#pragma once

namespace game {

class IResourceCounter {
public:
    virtual ~IResourceCounter() = default;
    virtual void freeze() = 0; // goes on showing what is seen there now
    virtual double
    unfreeze() = 0; // seconds that counting to the present amount takes; 0 when it wasn't frozen
};

}
