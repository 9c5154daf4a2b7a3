// The picture of a block that acts every few moves: its sprites stand by the moves until then, the first for the next one.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class PhaseBlockView : public BlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<PhaseBlockView>&);

protected:
    void onDamageEvent(const Ref<Block>& block) override;

private:
    void showPhase(const Ref<Block>& block);
};

}
