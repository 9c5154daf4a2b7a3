// Tells of blocks that burst in a level, those included that are there from the beginning.
#pragma once

#include "level/board/Block.h"

namespace game {

class BurstWatcher : public Scriptlet {
public:
    std::function<bool(const std::string& view)> wants; // asked when a block comes
    Event<Ref<Block>> burst;                            // it still stands at its place

    void onStart() override { startSteplet(watchBoard()); }
    static void describe(Describe<BurstWatcher>&);

private:
    Steplet watchBoard();
    void onBlockCreated(const Ref<Block>& block);
    void onBlockDestroyed(const Ref<Block>& block, bool) { burst.raise(block); }
};

}
