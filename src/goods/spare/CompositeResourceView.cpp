/*
 * Puts the views of a whole list of modifications into one instance of a blueprint. For each part,
 * the resource name picks a place, the single-part overload builds a view there, and
 * addResourceView() records it and makes its place visible. The caller gets a list with the whole
 * picture as its one entry, or an empty list if there is no blueprint.
 */
#include "goods/spare/CompositeResourceView.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(CompositeResourceView) {
    d.base<AbstractResourceView>();
    d.field("parents", &CompositeResourceView::parents);
}
DESCRIBE(CompositeResourceViewFactoryMap) {
    d.base<ResourceViewFactoryMap>();
    d.field("compositeViewBlueprint", &CompositeResourceViewFactoryMap::compositeViewBlueprint);
}

void CompositeResourceView::onCreate() {
    // A place that the blueprint has already filled stays visible.
    for (auto& place : parents)
        if (place && !place->childCount()) place->setActive(false);
}

void CompositeResourceView::addResourceView(const Ref<ResourceView>& view) {
    childViews.push_back(view);
    // It is the view's direct parent that is switched on, so a view has to hang right under its
    // place to be seen.
    view->node()->parent()->setActive(true);
}

Ref<SceneNode> CompositeResourceView::getParentFor(const std::string& resourceName) const {
    // The match is exact, and of two places with one name the first is taken.
    for (auto& place : parents)
        if (place && place->name == resourceName) return place;
    return {};
}

ResourceViewFactoryMap::Views CompositeResourceViewFactoryMap::buildModificationView(
    const UDModifications& parts, const Ref<SceneNode>& parent, const Colouring& colour) {
    if (!compositeViewBlueprint) return {};
    auto node = instantiate(compositeViewBlueprint->node(), parent);
    // Whatever transform the blueprint was saved with, the picture sits at the parent's origin,
    // unturned and in natural size.
    node->setLocalPosition({});
    node->setLocalRotation({});
    node->setLocalScale({1, 1, 1});
    node->setActive(true);
    auto whole = node->get<CompositeResourceView>();
    auto complain = [](const std::string& text) { DebugConsole::log(text, LogType::Error); };
    for (auto& part : parts) {
        if (!part) continue;
        auto& name = part->model_name_id;
        if (name.empty()) {
            complain("model_name_id is null");
            continue;
        }
        auto place = whole->getParentFor(name);
        // Passed over without a message, unlike a missing name or a view that couldn't be built.
        if (!place) continue;
        if (auto view = buildModificationView(*part, place, colour))
            whole->addResourceView(view);
        else
            complain("Failed to create view for " + name);
    }
    // Returned even if no part found a place.
    return {whole};
}

}
