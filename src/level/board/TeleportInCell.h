// The two ends of a teleport. A block that leaves at the first stands at once in the other's position; its picture vanishes
// here and appears there.
#pragma once

#include "level/board/CellPosition.h"

namespace game {

class TeleportCell : public Cell {
public:
    void rotateByGravity(); // its picture
};

class TeleportOutCell : public TeleportCell {
public:
    Ref<SceneNode> transformToAppear; // where a block comes out; else in the middle
    int portedBlockCount = 0;         // received since the last Flush

    void flush() { portedBlockCount = 0; }
    static void describe(Describe<TeleportOutCell>&);
};

class TeleportInCell : public TeleportCell {
public:
    Ref<SceneNode> transformToHide; // where a block goes in; else in the middle
    Ref<CellPosition> outCellPos;

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    // `time` seconds each for vanishing and appearing.
    void teleportSend(const LifeRef<Block>& block, double time, Action<Ref<Block>> onPort);
    static void describe(Describe<TeleportInCell>&);
};

}
