// A layer of the ground under a position's blocks. A hit on the position reaches all its layers.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"
#include "models/elements/CellModel.h"

namespace game {

class CellPosition;

class Cell : public Scriptlet {
public:
    std::shared_ptr<const CellModel> cellModel;
    Ref<CellPosition> cellPosition;
    int lifeCount = 0; // it goes when this becomes 0; what starts with none stays for ever

    void Damage();

    Event<Ref<Cell>> DestroyEventHandler, DamageEventHandler;

    static void describe(Describe<Cell>&);
};

}
