// Takes on the look of the lantern's colour once it has one.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class LanternBlockView : public BlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<LanternBlockView>&);

private:
    void onLinkBitChanged(int linkBit);
};

}
