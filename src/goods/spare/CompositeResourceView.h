// Several resources in one picture, each at the place that has its name.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

class CompositeResourceView : public AbstractResourceView {
public:
    std::vector<Ref<SceneNode>> parents; // the places; empty ones aren't seen
    std::vector<Ref<AbstractResourceView>> childViews;

    virtual void addResourceView(const Ref<ResourceView>& view);
    Ref<SceneNode> getParentFor(const std::string& resourceName) const; // absent: it has no place here

    void onCreate() override;
    static void describe(Describe<CompositeResourceView>&);
};

// Builds one such picture for a whole list. What has no place in it is left out.
class CompositeResourceViewFactoryMap : public ResourceViewFactoryMap {
public:
    Ref<CompositeResourceView> compositeViewBlueprint;

    using ResourceViewFactoryMap::buildModificationView;
    Views buildModificationView(const UDModifications& parts, const Ref<SceneNode>& parent,
                                const Colouring& colour = {}) override;

    static void describe(Describe<CompositeResourceViewFactoryMap>&);
};

}
