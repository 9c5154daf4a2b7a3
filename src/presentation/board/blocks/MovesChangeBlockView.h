// Its sprites stand by the moves that it gives. They fly to the player's other moves.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class MovesChangeBlockView : public BlockView {
public:
    void setModel(Ref<Block> block) override;
    static void describe(Describe<MovesChangeBlockView>&);

private:
    void send();
};

}
