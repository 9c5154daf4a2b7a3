// An hourglass over a block. Its moves are the player's when it goes: they fly to the others and count once they have landed.
#pragma once

#include "level/board/Block.h"

namespace game {

class MovesChangeBlock : public Block {
public:
    static constexpr double pauseBeforeFly = 0.3, flight = 0.8; // seconds

    int movesChange() const;
    Event<> sent; // its moves are on their way

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<MovesChangeBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
