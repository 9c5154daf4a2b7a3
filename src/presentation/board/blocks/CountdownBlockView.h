// Shows the number of a block that counts down.
#pragma once

#include "engine/draw/WorldText.h"
#include "presentation/board/BlockView.h"

namespace game {

class CountdownBlockView : public BlockView {
public:
    Ref<WorldText> counterMesh;
    int soon = 1; // from here on the number warns

    void setModel(Ref<Block> block) override;
    static void describe(Describe<CountdownBlockView>&);

protected:
    virtual void showCount(int left);

private:
    void updateView(const Ref<Block>& block);
};

}
