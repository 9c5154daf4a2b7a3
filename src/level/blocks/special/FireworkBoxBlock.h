// Matches like a plain block of its colour. When it bursts, three rockets leave it for what the goals need.
#pragma once

#include "level/board/Block.h"

namespace game {

class FireworkBoxBlock : public Block {
public:
    // One of random colour takes one that the level has.
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;

    static void describe(Describe<FireworkBoxBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
