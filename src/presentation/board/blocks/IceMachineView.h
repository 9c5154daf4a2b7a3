// Turns its crank when it freezes something.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class IceMachineView : public BlockView {
public:
    Ref<SceneNode> crank;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<IceMachineView>&);
};

}
