// The map for the number of things in the list.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

// Leaves the views to one of several maps. A single thing has none: it needs a list.
class BaseResourceViewFactoryMapSelector : public ResourceViewFactoryMap {
public:
    Views buildModificationView(const UDModifications& parts, const Ref<SceneNode>& parent,
                                const Colouring& colour = {}) override;
    Ref<ResourceView> buildModificationView(const UDModification& part, const Ref<SceneNode>& parent,
                                            const Colouring& colour = {}) override;
    Views buildPriceView(const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent,
                         const Colouring& colour = {}) override;
    Views buildProductRewardView(const std::shared_ptr<ProductModel>& product,
                                 const Ref<SceneNode>& parent = {}, const Colouring& colour = {}) override;

    static void describe(Describe<BaseResourceViewFactoryMapSelector>&);

protected:
    using Map = Ref<ResourceViewFactoryMap>;
    // Absent, with a line in the log, when there is none.
    virtual Map mapFor(const UDModifications& parts) = 0;
    virtual Map mapForPrice(const ProductModel& product) = 0;
    // By all that is in it, also what can't be given now.
    virtual Map mapForReward(const ProductModel& product) = 0;

    static void logError(const std::string& text);
};

class ResourceViewFactoryMapSelector : public BaseResourceViewFactoryMapSelector {
public:
    struct MapAndAmountPair {
        int modsAmount = 0;
        Ref<ResourceViewFactoryMap> map;
        static void describe(Describe<MapAndAmountPair>&);
    };
    std::vector<MapAndAmountPair> maps;

    static void describe(Describe<ResourceViewFactoryMapSelector>&);

protected:
    Map mapFor(const UDModifications& parts) override;
    Map mapForPrice(const ProductModel& product) override {
        return mapFor(product.inGameCurrencyModifications);
    }
    Map mapForReward(const ProductModel& product) override { return mapFor(product.modifications()); }
};

// The first thing of the first list that has a map of its own chooses it, for this and all later lists.
class ResourceViewFactoryMapSelectorByResource : public BaseResourceViewFactoryMapSelector {
public:
    struct MapAndResourceNamePair {
        std::string modName;
        Ref<ResourceViewFactoryMap> map;
        static void describe(Describe<MapAndResourceNamePair>&);
    };
    std::vector<MapAndResourceNamePair> maps;
    Ref<ResourceViewFactoryMap> defaultFactory; // for lists of other things

    static void describe(Describe<ResourceViewFactoryMapSelectorByResource>&);

protected:
    Map mapFor(const UDModifications& parts) override;
    Map mapForPrice(const ProductModel& product) override { return mapForReward(product); }
    Map mapForReward(const ProductModel& product) override;

private:
    bool choose(const UDModifications& parts);

    Ref<ResourceViewFactoryMap> factory_; // the chosen one
};

}
