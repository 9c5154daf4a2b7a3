/*
 * Turns the name of a block or cell into a picture: the name leads to a look, the look to a
 * template, and the template to a pool that hands out a view below this node. On creation it
 * registers itself as the factory of both kinds, which is how the board finds it. Trails skip the
 * look, as their name is the template itself.
 */
#include "presentation/board/ElementViewFactory.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(ElementViewFactory) { d.base<Scriptlet>().implements<IBlockViewFactory, ICellViewFactory>(); }

void ElementViewFactory::onCreate() {
    SceneComponentProvider::registerComponent<IBlockViewFactory>(this);
    SceneComponentProvider::registerComponent<ICellViewFactory>(this);
}

template<class T> Ref<T> ElementViewFactory::take(const std::string& blueprint) {
    auto& pool = pools_[blueprint];
    // A pool is made at the first request for its template, so names that share a template share
    // one pool too.
    if (!pool) pool = std::make_shared<ObjectPool>(Assets::load<PoolableScriptlet>(blueprint), node());
    return pool->getObject<T>(node());
}

template<class T> Ref<T> ElementViewFactory::createView(const std::string& name, const char* usualTemplate) {
    auto look = ElementLooks::instance()->find(name);
    // A look that names no view of its own gets the usual template; a name without a look ends
    // here, before a pool is made.
    return look ? take<T>(look->view.empty() ? usualTemplate : look->view) : nullptr;
}

Ref<AbstractBlockView> ElementViewFactory::createBlockView(const std::string& name) {
    return createView<AbstractBlockView>(name, "board/BlockView");
}

Ref<AbstractCellView> ElementViewFactory::createCellView(const std::string& name) {
    return createView<AbstractCellView>(name, "board/CellView");
}

Ref<BlockTrail> ElementViewFactory::getBlockTrail(const std::string& name) { return take<BlockTrail>(name); }

int ElementViewFactory::busy() const {
    int busy = 0;
    for (auto& [name, pool] : pools_) busy += pool->busy();
    return busy;
}

}
