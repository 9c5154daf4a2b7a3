// All static game entities, by type. Main thread only.
//
//   auto models = D::i<AbstractGEManager>()->getModelManager();
//   auto gold = models->getModel<ResourceModel>("gold");       null when there is none
//   for (auto& level : models->getModels<LvlModel>()) …
#pragma once

#include "data/entities/LoadingEventArgs.h"
#include "data/entities/ModelsByType.h"

namespace game {

class AbstractModelProvider;

class AbstractGEModelManager {
public:
    virtual ~AbstractGEModelManager() = default;

    template<class T> std::shared_ptr<T> getModel(int id) const {
        return std::dynamic_pointer_cast<T>(getModelById(Type::of<T>(), id));
    }
    template<class T> std::shared_ptr<T> getModel(const std::string& name) const {
        return std::dynamic_pointer_cast<T>(getModelByName(Type::of<T>(), name));
    }
    template<class T> std::vector<std::shared_ptr<T>> getModels() const { return models().getModels<T>(); }

    virtual std::shared_ptr<GEModel> getModelById(const Type& modelType, int modelId) const = 0;
    virtual std::shared_ptr<GEModel> getModelByName(const Type& modelType, const std::string& name) const = 0;
    GEModels getModels(const Type& modelType) const {
        auto list = models().find(&modelType);
        return list == models().end() ? GEModels() : list->second;
    }
    virtual const GEModelMap& models() const = 0;

    // Takes the place of models with the same id, or adds. With `replace` all others of the type are removed.
    // linkModels() must follow once all types are in.
    virtual void addOrUpdateModels(const Type& modelType, const GEModels& models, bool replace) = 0;
    // The same by name: one that takes the place of a model with another id removes it.
    virtual void addOrUpdateModelsByName(const Type& modelType, const GEModels& models) = 0;
    virtual void
    linkModels() = 0; // products with prices and modifications, resources with their bonus resources

    // Makes a model, adds it by name and saves it. Null, with a warning, when the class can't be made so. Only
    // classes that are made from a description take one.
    virtual std::shared_ptr<GEModel> createModel(const Type& modelType, int id, const std::string& name,
                                                 const std::optional<std::string>& description = {}) = 0;

    // Writes the new and changed models to their stores and deletes the removed ones; or writes just these. The
    // callback belongs to this call; the event tells everybody else.
    virtual void saveModels(Action<bool> done = {}) = 0;
    virtual void saveModels(const Type& modelType, const GEModels& models, Action<bool> done = {}) = 0;
    Event<bool> onModelsSavingComplete;

    virtual void setModelProvider(std::shared_ptr<AbstractModelProvider> provider) = 0;
    // Resources that are spent in place of another one, by its name.
    using BonusResourceNames = std::map<std::string, std::vector<std::string>, std::less<>>;
    virtual void setResourceNamesToBonusResourceNames(BonusResourceNames names) = 0;

    virtual void load() = 0; // answered by the event, with "complete" or "failed"
    virtual bool isLoaded() const = 0;
    Event<LoadingEventArgs> loadingEventHandler;
    virtual void resetGEModels() = 0; // drops all models, and the answer of a load that still runs
};

}
