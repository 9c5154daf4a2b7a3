// Chooses what the generators of a level drop, before anything is drawn by lot. Its choice stands in their
// generationBlockQueue.
#pragma once

namespace game {

class IRefillChooser {
public:
    virtual ~IRefillChooser() = default;

    // Asked in each frame in which a generator could drop a block. True: a choice is on its way, and it waits.
    virtual bool isChoosing() = 0;
};

}
