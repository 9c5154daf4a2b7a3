/*
 * Keeps the views that subclasses hand to take() and destroys their nodes when the product
 * changes. A subclass must therefore call this onProductModelChanged() before it takes views for
 * the new product, or they would go with the old ones.
 */
#include "goods/products/ResourceViewsComponent.h"

#include "engine/ui/Layout.h"

namespace game {

DESCRIBE(ResourceViewsComponent) {
    d.base<ProductControllerComponent>();
    d.field("viewRoot", &ResourceViewsComponent::viewRoot);
}

void ResourceViewsComponent::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    // A view may be gone already, for example along with its parent; such a one is skipped.
    for (auto& view : std::exchange(views_, {}))
        if (view) destroy(view->node());
}

void ResourceViewsComponent::take(const ResourceViewFactoryMap::Views& views, const Ref<SceneNode>& parent) {
    for (auto& view : views) {
        view->node()->setActive(true);
        views_.push_back(view);
    }
    if (auto grid = parent ? parent->get<LayoutGroup>() : nullptr) grid->setEnabled(true);
}

}
