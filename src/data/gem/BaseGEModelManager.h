// The model manager of a game: loads all entities through one provider and links them. A game derives its own to
// link entities of its own kinds.
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/entities/UDModification.h"

namespace game {

class ProductModel;

class BaseGEModelManager : public AbstractGEModelManager,
                           public std::enable_shared_from_this<BaseGEModelManager> {
public:
    explicit BaseGEModelManager(const std::vector<const Type*>& startGEModelTypes);

    std::shared_ptr<GEModel> getModelById(const Type& modelType, int modelId) const override;
    std::shared_ptr<GEModel> getModelByName(const Type& modelType, const std::string& name) const override;
    const GEModelMap& models() const override { return models_; }

    // Types that the manager doesn't hold are refused: these throw.
    void addOrUpdateModels(const Type& modelType, const GEModels& models, bool replace) override;
    void addOrUpdateModelsByName(const Type& modelType, const GEModels& models) override;
    void markModelForRemoving(const std::shared_ptr<GEModel>& model); // the next saveModels() deletes it
    void linkModels() override;

    std::shared_ptr<GEModel> createModel(const Type& modelType, int id, const std::string& name,
                                         const std::optional<std::string>& description = {}) override;

    void saveModels(Action<bool> done = {}) override;
    void saveModels(const Type& modelType, const GEModels& models, Action<bool> done = {}) override;

    void setModelProvider(std::shared_ptr<AbstractModelProvider> provider) override {
        provider_ = std::move(provider);
    }
    void setResourceNamesToBonusResourceNames(BonusResourceNames names) override {
        bonusResourceNames_ = std::move(names);
    }

    void load() override;
    bool isLoaded() const override { return isLoaded_; }
    void resetGEModels() override;

protected:
    virtual void onLoadComplete();
    // The look-up by id and name. Of models with the same one the first counts.
    virtual void buildModelsCache();
    GEModels& listOf(const Type& modelType); // throws for a type that the manager doesn't hold

private:
    struct Index {
        std::unordered_map<int, std::shared_ptr<GEModel>> byId;
        std::unordered_map<std::string, std::shared_ptr<GEModel>> byName;
        void add(const std::shared_ptr<GEModel>& model); // unless there is one
    };

    void buildIndex(const Type& modelType);
    template<class Link> void linkModifications(void (*give)(ProductModel&, UDModifications));
    void failLoading();
    bool isComplete(const ModelMap& loaded) const;
    void onLoaded(const std::optional<ModelMap>& models);
    void save(ModelMap models, Action<bool> done);

    std::shared_ptr<AbstractModelProvider> provider_; // at first one that stores nothing
    BonusResourceNames bonusResourceNames_;
    GEModelMap models_;
    ModelMap removedModels_;
    std::unordered_map<const Type*, Index> index_;
    bool isLoaded_ = false;
    int loading_ = 0; // the number of the load that runs; 0: none
    int loads_ = 0;
};

}
