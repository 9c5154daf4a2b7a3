// Turns plain blocks into line bonuses, in the fullest rows and columns: no two in the same one.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellPositions.h"

namespace game {

class AutoCompleting : public Scriptlet {
public:
    double previewSeconds = 0.6;               // something flies there before each
    double settingAdditionalBlockDelay = 0.15; // from one to the next

    struct Line {
        Ref<CellPosition> position;
        bool isVertical;
    };
    // At most so many, the best ones first.
    static std::vector<Line> calcMagicCandyMap(const InGameGrid& grid, int blockMaxCount);
    // False when there is no room for any.
    bool setAdditionalBlocks(const Ref<AbstractInGameCycleController>& session, int blockMaxCount);

    Event<Ref<CellPosition>> previewStarted;                 // one will come there
    Event<Ref<CellPosition>> setAdditionalBlockEventHandler; // it has, unless the block there is gone

    static void describe(Describe<AutoCompleting>&);

private:
    Steplet setAll(Ref<AbstractInGameCycleController> session, std::vector<Line> lines);
    Steplet setBlock(Ref<AbstractInGameCycleController> session, Line line);
};

}
