// A chameleon. Every few moves the block below it takes another of the colours that its model names.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/Block.h"
#include "level/board/MoveCounter.h"

namespace game {

class ColorShuffleBlock : public Block, public virtual ICountdown {
public:
    static constexpr double changing = 0.3; // seconds
    int countdownValue() const override { return moves_.left(); }
    std::shared_ptr<const BlockModel> next(); // that the block below it becomes; null: it stays as it is

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<ColorShuffleBlock>&);

private:
    void onMove();
    Steplet change(std::shared_ptr<const BlockModel> into);

    MoveCounter moves_;
    int nextId_ = 0;
};

}
