/*
 * Turns a cell model into a placed cell: finds the factory for the model's type, takes an object
 * from that factory's pool, gives it its model and position, and adds a view if the model names
 * one.
 */
#include "level/board/CellFactoryController.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/CellPosition.h"

namespace game {

DESCRIBE(CellFactory) {
    d.field("_cellType", &CellFactory::cellType);
    d.field("cell", &CellFactory::cell);
}
DESCRIBE(CellFactoryController) {
    d.base<Scriptlet>();
    d.field("_cellFactories", &CellFactoryController::cellFactories);
}

Ref<Cell> CellFactoryController::createCell(const std::shared_ptr<const CellModel>& model,
                                            CellPosition& place) {
    auto factory = std::ranges::find(cellFactories, model->type, &CellFactory::cellType);
    if (factory == cellFactories.end()) {
        DebugConsole::log("cellFactoryMap has not " + model->type + "!", LogType::Error);
        return {};
    }
    if (!factory->pool) factory->pool = std::make_shared<ObjectPool>(factory->cell, node());
    auto cell = factory->pool->getObject<Cell>(place.node());
    // This clears cellPosition and view, so the position and the view must come after it.
    cell->setCellModel(model);
    cell->cellPosition = &place;
    if (auto views = model->view.empty() ? nullptr : S::di<ICellViewFactory>())
        if (auto view = views->createCellView(model->view)) {
            view->node()->setParent(cell->node(), Keep::Local);
            view->node()->setLocalPosition({});
            view->setModel(cell);
        }
    // Listeners get the cell with its model, position and view set, but before the caller has
    // added it to the position's layers.
    onCellCreateEvent.raise(cell);
    return cell;
}

}
