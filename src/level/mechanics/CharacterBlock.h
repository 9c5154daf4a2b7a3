// Panda. The TunnelController leads it home; hits and matches don't reach it.
#pragma once

#include "level/board/Block.h"

namespace game {

class CharacterBlock : public Block {
public:
    static constexpr double stepping = 0.5;                  // seconds
    Event<Ref<CellPosition>, Ref<CellPosition>> stepStarted; // from where to where; it stands there already
    Event<> cameHome;

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<CharacterBlock>&);
};

}
