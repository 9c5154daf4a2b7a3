#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

DESCRIBE(ResourceViewFactoryMap::Picture) {
    d.field("resourceName", &ResourceViewFactoryMap::Picture::resourceName).tag("names", "resources");
    d.field("sprite", &ResourceViewFactoryMap::Picture::sprite);
    d.field("labelTemplate", &ResourceViewFactoryMap::Picture::labelTemplate);
}
DESCRIBE(ResourceViewFactoryMap) {
    d.base<Scriptlet>();
    d.field("resourceView", &ResourceViewFactoryMap::resourceView);
    d.field("pictures", &ResourceViewFactoryMap::pictures);
}

std::vector<Ref<ResourceView>> ResourceViewFactoryMap::buildProductRewardView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent) {
    std::vector<Ref<ResourceView>> views;
    if (!product) return views;
    for (auto& part : product->applicableModifications()) {
        auto picture = std::ranges::find(pictures, part->model_name_id, &Picture::resourceName);
        if (picture == pictures.end()) continue;
        auto view = instantiate(resourceView, parent ? parent : node())->get<ResourceView>();
        view->node()->setActive(true);
        view->resourceName = picture->resourceName;
        view->labelTemplate = picture->labelTemplate;
        view->icon->get<Image>()->sprite = picture->sprite;
        view->setResourceCount(int(part->change.value.value_or(part->change.delta.value_or(0))));
        views.push_back(view);
    }
    return views;
}

}
