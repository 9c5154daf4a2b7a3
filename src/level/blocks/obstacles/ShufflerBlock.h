// A cloud. Every few moves, once the board is at rest, its breath lifts all that nets catch by one row: each changes places
// with the block above it, if that gives way.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/KindSet.h"
#include "level/board/MoveCounter.h"

namespace game {

class ShufflerBlock : public Block, public virtual ICountdown {
public:
    static constexpr double breath = 0.5; // seconds

    KindSet supportedMovableBlocks; // what gives way
    int countdownValue() const override { return moves_.left(); }
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<ShufflerBlock>&);

private:
    void onMove();
    Steplet blow();

    MoveCounter moves_;
};

}
