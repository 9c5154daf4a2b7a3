// Sits on another block and every few moves jumps onto a different one, anywhere in the sector.
#pragma once

#include "level/board/KindSet.h"
#include "level/board/MoveCounter.h"

namespace game {

class MovableBlock : public Block {
public:
    KindSet supportedMovableBlocks;                         // on which it sits
    Event<Ref<CellPosition>, Ref<CellPosition>> moveAction; // from where to where

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<MovableBlock>&);

protected:
    virtual void applyMoving();
    void moveTo(CellPosition& target);
    bool canSitOn(const Ref<CellPosition>& position) const;

private:
    void onMove();

    MoveCounter moves_;
};

}
