/*
 * Makes a cell for a position: finds the factory by the model's type, takes an object from its
 * pool, gives it model and place, and hangs a view below it. A type without a factory is logged
 * and yields an empty reference, which callers have to expect.
 */
#include "level/session/build/CellFactoryController.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/session/grid/CellPosition.h"

namespace game {

DESCRIBE(CellFactory) {
    d.field("_cellType", &CellFactory::_cellType);
    d.field("cell", &CellFactory::cell);
}
DESCRIBE(CellFactoryController) {
    d.base<Scriptlet>();
    d.field("_cellFactories", &CellFactoryController::_cellFactories);
}

Ref<Cell> CellFactoryController::createCell(const std::shared_ptr<const CellModel>& model,
                                            CellPosition& place) {
    auto factory = std::ranges::find(_cellFactories, model->Type, &CellFactory::_cellType);
    if (factory == _cellFactories.end()) {
        DebugConsole::Log("cellFactoryMap has not " + model->Type + "!", LogType::Error);
        return {};
    }
    // Made at the first cell of a type and kept in the factory, so later cells share it.
    if (!factory->pool) factory->pool = std::make_shared<ObjectPool>(factory->cell, node());
    auto cell = factory->pool->getObject<Cell>(place.node());
    cell->SetCellModel(model);
    cell->cellPosition = &place;
    // A view is optional: without a view name, a view factory or a created view, the cell is still
    // returned.
    if (auto views = model->View.empty() ? nullptr : S::DI<ICellViewFactory>())
        if (auto view = views->createCellView(model->View)) {
            view->node()->setParent(cell->node(), Keep::Local);
            view->node()->setLocalPosition({});
            view->setModel(cell);
        }
    // Raised last, so that listeners find the model, the place and any view already set.
    onCellCreateEvent.raise(cell);
    return cell;
}

}
