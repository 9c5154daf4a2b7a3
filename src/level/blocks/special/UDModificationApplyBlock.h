// Carries a reward: changes of the player's data that take effect when it is destroyed in play, silently or not.
#pragma once

#include "data/entities/UDModification.h"
#include "level/board/Block.h"

namespace game {

class UDModificationApplyBlock : public Block {
public:
    UDModifications mods;

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<UDModificationApplyBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
