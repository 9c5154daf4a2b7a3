// Chooses what the generators of a level drop, before anything is drawn by lot. Its choice stands in their
// generationBlockQueue.
#pragma once

#include "level/generation/BlockGeneratorCell.h"

namespace game {

class IRefillChooser {
public:
    virtual ~IRefillChooser() = default;

    // Asked in each frame in which the generator could drop a block. True: a choice is on its way, and it waits.
    virtual bool isChoosing(const BlockGeneratorCell& generator) = 0;
    virtual void onDropped(const BlockGeneratorCell& generator, const BlockGeneratorCell::Stack& stack) = 0;
};

}
