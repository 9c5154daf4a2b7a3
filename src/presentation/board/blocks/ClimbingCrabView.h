// A crab that escapes over the edge waves before it goes.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class ClimbingCrabView : public BlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<ClimbingCrabView>&);

protected:
    void onDestroyEvent(const Ref<Block>& block, bool isSilent) override;

private:
    void wave(float share);

    bool escapes_ = false;
};

}
