#include "presentation/board/ElementViewFactory.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "presentation/board/ElementLooks.h"

namespace game {

DESCRIBE(ElementViewFactory) { d.base<Scriptlet>().implements<IBlockViewFactory, ICellViewFactory>(); }

void ElementViewFactory::onCreate() {
    SceneComponentProvider::RegisterComponent<IBlockViewFactory>(this);
    SceneComponentProvider::RegisterComponent<ICellViewFactory>(this);
}

Ref<AbstractBlockView> ElementViewFactory::createBlockView(const std::string& name) {
    return take(name, "board/BlockView").as<AbstractBlockView>();
}

Ref<AbstractCellView> ElementViewFactory::createCellView(const std::string& name) {
    return take(name, "board/CellView").as<AbstractCellView>();
}

Ref<PoolableScriptlet> ElementViewFactory::take(const std::string& view, const char* usualTemplate) {
    auto look = ElementLooks::Instance()->Find(view);
    if (!look) return {};
    const std::string& name = look->view.empty() ? usualTemplate : look->view;
    auto& pool = pools_[name];
    if (!pool) pool = std::make_shared<ObjectPool>(Assets::load<PoolableScriptlet>(name), node());
    return pool->getObject<PoolableScriptlet>(node());
}

int ElementViewFactory::Busy() const {
    int busy = 0;
    for (auto& [name, pool] : pools_) busy += pool->Busy();
    return busy;
}

}
