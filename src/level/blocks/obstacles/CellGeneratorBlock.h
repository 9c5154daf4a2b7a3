// An iceberg. Every few moves, or every few seconds, it lays a layer of ground at the nearest place that has none of it.
#pragma once

#include "level/blocks/special/ICountdown.h"
#include "level/board/Block.h"
#include "level/board/MoveCounter.h"

namespace game {

class CellGeneratorBlock : public Block, public virtual ICountdown {
public:
    std::string cellView = "bv_ice1";
    int stepTGeneration = 2;                 // moves; 0: it goes by time
    double timeTGeneration = 0;              // seconds
    bool isGenerationInEmptyCellPos = false; // also where there is no ground yet

    int countdownValue() const override { return moves_.left(); }

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<CellGeneratorBlock>&);

private:
    bool isFree() const;
    void onMove();
    Steplet goByTime();
    void generate();
    Ref<CellPosition> destination() const; // or none

    MoveCounter moves_;
};

}
