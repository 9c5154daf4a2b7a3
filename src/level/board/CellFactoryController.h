// Makes cells from their models, with their views. Found through the scene's registry.
#pragma once

#include "core/registry/ObjectPool.h"
#include "level/board/Cell.h"

namespace game {

// A kind of cell: the template that its cells are copies of.
struct CellFactory {
    std::string cellType; // of the models
    Ref<Cell> cell;
    std::shared_ptr<ObjectPool> pool = {}; // made when it is needed

    static void describe(Describe<CellFactory>&);
};

class CellFactoryController : public Scriptlet {
public:
    std::vector<CellFactory> cellFactories;

    // For this position, which takes it up afterwards. Null, with an error in the log, when nobody makes its type.
    Ref<Cell> createCell(const std::shared_ptr<const CellModel>& model, CellPosition& place);
    Event<Ref<Cell>> onCellCreateEvent;

    static void describe(Describe<CellFactoryController>&);
};

}
