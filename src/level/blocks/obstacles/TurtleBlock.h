// A coral. After each move in which nothing hit it, it grows back by one life.
#pragma once

#include "level/board/Block.h"

namespace game {

class TurtleBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<TurtleBlock>&);

protected:
    void onDamage(bool makeCarpet) override;

private:
    void heal(); // the board is at rest

    bool isDamaged_ = false, hasMoved_ = false;
};

}
