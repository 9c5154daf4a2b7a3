// Shows what a product holds or costs: a view for each resource in it, from the factory of that resource. Factories stand in
// the content; `Widgets/Gifts` has those of all rewards.
//
//   auto views = gifts->buildProductRewardView(product);      below the map's own node
//
// The views belong to who asked for them.
#pragma once

#include "data/products/ProductModel.h"
#include "goods/views/ResourceViewFactory.h"

namespace game {

class ResourceViewFactoryMap : public Scriptlet {
public:
    using Views = std::vector<Ref<AbstractResourceView>>;
    using Factories = std::vector<Ref<ResourceViewFactory>>;
    using Colouring = std::optional<Colour>; // of the amounts; none: as they are

    Factories resourceViewFactories;         // of several for one resource the last one counts
    Factories infiniteResourceViewFactories; // for what is unlimited for some time
    // For all that has none, from a server or a newer game. Without it that is left out.
    Ref<ResourceViewFactory> otherFactory;
    Ref<SceneNode> commonCounterForUnlims; // shown with anything that is unlimited; may be missing

    virtual Views buildModificationView(const UDModifications& parts, const Ref<SceneNode>& parent,
                                        const Colouring& colour = {});
    virtual Ref<ResourceView> buildModificationView(const UDModification& part, const Ref<SceneNode>& parent,
                                                    const Colouring& colour = {}); // may be absent
    virtual Views buildPriceView(const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent,
                                 const Colouring& colour = {});
    virtual Views buildProductRewardView(const std::shared_ptr<ProductModel>& product,
                                         const Ref<SceneNode>& parent = {}, const Colouring& colour = {});

    void initialize(); // hides the factories' nodes; happens by itself
    static Ref<ResourceViewFactory> getFactory(const std::string& resource, const Factories& factories);
    bool hasFactoryFor(const std::string& resource) const;

    void onCreate() override;
    static void describe(Describe<ResourceViewFactoryMap>&);

private:
    bool isInitialized_ = false;
};

}
