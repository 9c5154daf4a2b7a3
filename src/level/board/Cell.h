// A layer of the ground of a position. A hit on the position reaches all its layers, the outermost first.
//
// Cells come from a pool: hold them by LifeRef.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "engine/base/Event.h"
#include "level/views/AbstractCellView.h"
#include "models/elements/CellModel.h"
#include "models/elements/DamageType.h"

namespace game {

class Block;
class CellPosition;

class Cell : public PoolableScriptlet {
public:
    // Sides, as bits.
    enum { nowhere = 0, up = 1, right = 2, down = 4, left = 8, anywhere = 15 };

    std::shared_ptr<const CellModel> cellModel;
    Ref<CellPosition> cellPosition;
    LifeRef<AbstractCellView> view;
    int lockBit = nowhere; // sides across which blocks don't match
    int lifeCount = 0;     // it goes when a hit makes this 0; what starts with none stays for ever

    virtual void setCellModel(std::shared_ptr<const CellModel> model); // starts a life

    virtual void damage(DamageType type);
    virtual void destroySelf();
    // The position has another outermost block.
    virtual void onBlockChanged(const LifeRef<Block>& /*previous*/) {}

    void setAlternativeDeath() { onAlternativeDeathEventHandler.raise(this); } // it flies to its goal
    void setNormalDeath() { onNormalDeathEventHandler.raise(this); }

    // Raised for listeners of this life only.
    Event<Ref<Cell>> destroyEventHandler, damageEventHandler;
    Event<Ref<Cell>> onAlternativeDeathEventHandler, onNormalDeathEventHandler;
    Event<Ref<Cell>> specialAction1EventHandler; // what it means depends on the kind

    static void describe(Describe<Cell>&);
};

}
