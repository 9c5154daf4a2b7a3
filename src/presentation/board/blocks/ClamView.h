// A clam with a pearl for each life. It claps shut when it is hit, and opens when it can be hit again.
#pragma once

#include "presentation/board/BlockView.h"

namespace game {

class ClamView : public BlockView {
public:
    std::vector<Ref<SceneNode>> pearls;
    Ref<Sprite> shut;

    void setModel(Ref<Block> block) override;
    static void describe(Describe<ClamView>&);

protected:
    void onDamageEvent(const Ref<Block>& block) override;

private:
    void showPearls(int count);
};

}
