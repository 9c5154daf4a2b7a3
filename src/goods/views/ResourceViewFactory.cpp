/*
 * Turns a resource name and an amount into a view, in one of two ways. One factory copies its
 * blueprint below the parent and sets up the copy; the other sets the count on the blueprint
 * itself and hands that out. Both give nothing without a blueprint or a parent.
 */
#include "goods/views/ResourceViewFactory.h"

#include "engine/ui/Image.h"
#include "goods/views/FlyingRewardDescriptionComponent.h"

namespace game {

DESCRIBE(ResourceViewFactory) {
    d.base<Scriptlet>();
    // Any name: the server may sell what this version doesn't know.
    d.field("_resourceName", &ResourceViewFactory::resourceName);
}
DESCRIBE(VexelUIResourceViewFactory) {
    d.base<ResourceViewFactory>();
    d.field("_resourceViewBlueprint", &VexelUIResourceViewFactory::resourceViewBlueprint);
    d.field("sprite", &VexelUIResourceViewFactory::sprite);
    d.field("showColor", &VexelUIResourceViewFactory::showColor);
}
DESCRIBE(ResourceViewSelector) { d.base<VexelUIResourceViewFactory>(); }

Ref<ResourceView> VexelUIResourceViewFactory::createResourceView(const std::string& name,
                                                                 const Ref<SceneNode>& parent, int value,
                                                                 const std::optional<Colour>& colour) {
    if (!resourceViewBlueprint || !parent) return {};
    auto view = instantiate(resourceViewBlueprint->node(), parent)->get<VexelUIResourceView>();
    view->resourceName = name;
    if (sprite && view->icon) view->icon->get<Image>()->sprite = sprite;
    // The flying part may be switched off in the blueprint, so inactive nodes are searched too. A
    // destination set in the content stays; only an empty one takes the resource's name. The
    // amount is always replaced.
    if (auto flying = view->node()->inChildren<FlyingRewardDescriptionComponent>(Inactive::Include)) {
        if (flying->destinationName.empty()) flying->destinationName = name;
        flying->amount = value;
    }
    view->setResourceCount(value);
    if (colour && showColor) view->setLabelColor(*colour);
    return view;
}

// Makes no node: the parent is only checked, and the view stays where it stands. Each call returns
// the same view, so a second call overwrites the count of the first.
Ref<ResourceView> ResourceViewSelector::createResourceView(const std::string&, const Ref<SceneNode>& parent,
                                                           int value, const std::optional<Colour>& colour) {
    if (!resourceViewBlueprint || !parent) return {};
    resourceViewBlueprint->setResourceCount(value);
    if (colour && showColor) resourceViewBlueprint->setLabelColor(*colour);
    return resourceViewBlueprint;
}

}
