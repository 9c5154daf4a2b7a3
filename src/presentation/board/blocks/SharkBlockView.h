// Snaps when it takes a move, and says so.
#pragma once

#include "presentation/board/blocks/CountdownBlockView.h"

namespace game {

class SharkBlockView : public CountdownBlockView {
public:
    Ref<WorldText> loss;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<SharkBlockView>&);

private:
    void onBite();
};

}
