#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

// Leaves the views to one of several maps: that for the number of things in the list.
class ResourceViewFactoryMapSelector : public ResourceViewFactoryMap {
public:
    struct MapAndAmountPair {
        int modsAmount = 0;
        Ref<ResourceViewFactoryMap> map;
        static void describe(Describe<MapAndAmountPair>&);
    };
    std::vector<MapAndAmountPair> maps;

    Views buildModificationView(const UDModifications& parts, const Ref<SceneNode>& parent,
                                const Colouring& colour = {}) override;
    Ref<ResourceView> buildModificationView(const UDModification& part, const Ref<SceneNode>& parent,
                                            const Colouring& colour = {}) override; // none: it needs a list
    Views buildPriceView(const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent,
                         const Colouring& colour = {}) override;
    // By all that is in the product, also by what can't be given now.
    Views buildProductRewardView(const std::shared_ptr<ProductModel>& product,
                                 const Ref<SceneNode>& parent = {}, const Colouring& colour = {}) override;

    static void describe(Describe<ResourceViewFactoryMapSelector>&);

private:
    Ref<ResourceViewFactoryMap> mapFor(size_t amount) const;
};

// Likewise, but the first thing of the first list that has a map of its own chooses it, for this and all later lists.
class ResourceViewFactoryMapSelectorByResource : public ResourceViewFactoryMap {
public:
    struct MapAndResourceNamePair {
        std::string modName;
        Ref<ResourceViewFactoryMap> map;
        static void describe(Describe<MapAndResourceNamePair>&);
    };
    std::vector<MapAndResourceNamePair> maps;
    Ref<ResourceViewFactoryMap> defaultFactory; // for lists of other things

    Views buildModificationView(const UDModifications& parts, const Ref<SceneNode>& parent,
                                const Colouring& colour = {}) override;
    Ref<ResourceView> buildModificationView(const UDModification& part, const Ref<SceneNode>& parent,
                                            const Colouring& colour = {}) override; // none: it needs a list
    Views buildPriceView(const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent,
                         const Colouring& colour = {}) override;
    Views buildProductRewardView(const std::shared_ptr<ProductModel>& product,
                                 const Ref<SceneNode>& parent = {}, const Colouring& colour = {}) override;

    static void describe(Describe<ResourceViewFactoryMapSelectorByResource>&);

private:
    bool choose(const UDModifications& parts);
    bool chooseFor(const std::shared_ptr<ProductModel>& product);

    Ref<ResourceViewFactoryMap> factory_; // the chosen one
};

}
