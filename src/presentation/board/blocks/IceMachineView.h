#pragma once

#include "presentation/board/BlockView.h"

namespace game {

// Turns its crank when it freezes something.
class IceMachineView : public BlockView {
public:
    Ref<SceneNode> crank;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<IceMachineView>&);
};

}
