// A crab that climbs by one place after each move, and escapes from the top. InGameArisingBlocksController tells it when.
#pragma once

#include "level/board/Block.h"

namespace game {

class ArisingBlock : public Block {
public:
    static constexpr double climbing = 0.5; // seconds

    Event<> escapes;
    void rise(); // from the top it leaves the board, which doesn't count

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<ArisingBlock>&);

private:
    bool isOnTop() const;
    Steplet escape();
    Steplet climb();
    bool canPass(const CellPosition& above) const;
};

}
