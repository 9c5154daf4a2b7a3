// What the board asks of the picture of a cell. The picture follows everything else through the cell's events, and outlives
// the cell for its farewell.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "engine/base/Event.h"

namespace game {

class Cell;

class AbstractCellView : public PoolableScriptlet {
public:
    bool isDestroyed = false;

    virtual void setModel(Ref<Cell> cell) = 0; // binds it: follows the cell and sets its `view`
    virtual void setAccent(int /*layer*/) {}
    // How a carpet comes: from the direction of a towel roll, or by itself (-1).
    virtual void onCarpetCreated(int /*direction*/) {}
    Event<Ref<AbstractCellView>> onSceneNodeDestroyed;
};

// Implemented by the presentation and found in the scene's registry. Without it cells have no pictures.
class ICellViewFactory {
public:
    virtual ~ICellViewFactory() = default;
    virtual Ref<AbstractCellView> createCellView(const std::string& name) = 0; // null: there is no such view
};

}
