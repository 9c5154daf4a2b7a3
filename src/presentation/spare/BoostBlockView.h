// A block that holds a boost back: once it is gone, the lock on the boost's button is, too.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class BoostBlockView : public BlockView {
public:
    std::string resourceName; // of the boost
    Event<> readyToSubDamage; // it is free now

    static void describe(Describe<BoostBlockView>&);

protected:
    void onDestroyEvent(const Ref<Block>& block, bool isSilent) override;
};

}
