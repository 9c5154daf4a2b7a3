/*
 * Holds the entities in one list per type, with an index over them by id and by name. A load asks
 * the provider for the types held; onLoaded fills the lists, and onLoadComplete builds the index,
 * links the entities to each other and reports the end. Changes give models a status or move them
 * to removedModels_, and saveModels later hands both to the provider. Code that alters a list must
 * keep index_ in step, since getModelById and getModelByName look nowhere else.
 */
#include "data/gem/BaseGEModelManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/CollectionUtils.h"
#include "data/entities/ModelFactory.h"
#include "data/gem/GEModule.h"
#include "data/products/ProductModel.h"
#include "data/products/ProductModificationLinkModel.h"
#include "data/providers/CompositeModelProvider.h"
#include "data/resources/ResourceModel.h"

namespace game {

using GEMStatus = GEModel::GEMStatus;

BaseGEModelManager::BaseGEModelManager(const std::vector<const Type*>& startGEModelTypes)
    : provider_(std::make_shared<CompositeModelProvider>()) {
    // Creates an empty list for each type. These keys decide what load asks for, and listOf throws
    // for a type without one.
    for (const Type* type : startGEModelTypes) models_[type];
}

std::shared_ptr<GEModel> BaseGEModelManager::getModelById(const Type& modelType, int modelId) const {
    auto index = index_.find(&modelType);
    if (index == index_.end()) return nullptr;
    auto model = index->second.byId.find(modelId);
    return model == index->second.byId.end() ? nullptr : model->second;
}

std::shared_ptr<GEModel> BaseGEModelManager::getModelByName(const Type& modelType,
                                                            const std::string& name) const {
    auto index = index_.find(&modelType);
    if (index == index_.end()) return nullptr;
    auto model = index->second.byName.find(name);
    return model == index->second.byName.end() ? nullptr : model->second;
}

GEModels& BaseGEModelManager::listOf(const Type& modelType) {
    auto list = models_.find(&modelType);
    if (list == models_.end()) throw Error("the model manager holds no " + modelType.name());
    return list->second;
}

// On a duplicate, emplace keeps the first model. Id and name are entered separately, so a model
// with a new id but a name already in use is found by its id only.
void BaseGEModelManager::Index::add(const std::shared_ptr<GEModel>& model) {
    byId.emplace(model->id, model);
    byName.emplace(model->name(), model);
}

// Built aside and then swapped in, so entries of models that have left the list vanish.
void BaseGEModelManager::buildIndex(const Type& modelType) {
    Index index;
    for (auto& model : listOf(modelType)) index.add(model);
    index_[&modelType] = std::move(index);
}

void BaseGEModelManager::buildModelsCache() {
    for (auto& [type, list] : models_) buildIndex(*type);
}

namespace {

// Puts the models in the places of those with the same key, or at the end. Gives those that had to go.
template<class Key> GEModels put(GEModels& list, const GEModels& models, Key keyOf) {
    // Where each key stands in the list; of duplicates in the list, the first place counts.
    std::unordered_map<std::decay_t<std::invoke_result_t<Key, GEModel&>>, size_t> places;
    for (size_t i = 0; i < list.size(); i++) places.emplace(keyOf(*list[i]), i);

    GEModels replaced;
    for (auto& model : models) {
        // For a new key, list.size() is the place it gets by the push_back below. With the ids 4
        // and 7 in the list, the models 7 and 9 go to place 1, giving back the old 7, and to the
        // new place 2. A second 9 in the same call would replace the first.
        auto [place, isNew] = places.emplace(keyOf(*model), list.size());
        model->setStatus(isNew ? GEMStatus::Created : GEMStatus::Modified);
        if (isNew)
            list.push_back(model);
        else
            replaced.push_back(std::exchange(list[place->second], model));
    }
    return replaced;
}

}

// With replace, the given models are all that may remain: from 1, 2, 3 and the given 2, 4, the
// models 1 and 3 are marked for removal. Old models that put swaps out share the id of their
// successor, so they aren't marked.
void BaseGEModelManager::addOrUpdateModels(const Type& modelType, const GEModels& models, bool replace) {
    GEModels& list = listOf(modelType);
    put(list, models, [](GEModel& model) { return model.id; });
    buildIndex(modelType);
    if (!replace) return;
    std::unordered_set<int> ids;
    for (auto& model : models) ids.insert(model->id);
    // Goes over a copy, because markModelForRemoving erases from the list itself.
    for (auto& model : GEModels(list))
        if (!ids.contains(model->id)) markModelForRemoving(model);
}

// Matches by name, so a successor may have another id. If "gold" with id 5 gives way to "gold"
// with id 9, the old one must be deleted under its own id; with equal ids it must not be, as the
// deletion would name the id of the new one.
void BaseGEModelManager::addOrUpdateModelsByName(const Type& modelType, const GEModels& models) {
    GEModels replaced = put(listOf(modelType), models, [](GEModel& model) { return model.name(); });
    buildIndex(modelType);
    for (auto& old : replaced)
        if (index_[&modelType].byName[old->name()]->id != old->id) markModelForRemoving(old);
}

// Takes the model out of its list and index and keeps it for the next saveModels to delete. The
// pointer must be held outside the list, since the erase shifts the elements there. A second call
// does nothing, and hidden models stay where they are.
void BaseGEModelManager::markModelForRemoving(const std::shared_ptr<GEModel>& model) {
    const Type& type = Type::of(*model);
    GEModels& list = listOf(type);
    if (model->status() == GEMStatus::Removed || model->status() == GEMStatus::Hidden) return;
    model->setStatus(GEMStatus::Removed);
    removedModels_[&type].push_back(model);
    std::erase(list, model);
    auto forget = [&](auto& models, const auto& key) {
        // Erases the entry only if it is this very model; a successor with the same name or id
        // keeps its place.
        if (auto entry = models.find(key); entry != models.end() && entry->second == model)
            models.erase(entry);
    };
    forget(index_[&type].byId, model->id);
    forget(index_[&type].byName, model->name());
}

// What belongs to a product or a modification that isn't there is removed.
template<class Link>
void BaseGEModelManager::linkModifications(void (*give)(ProductModel&, UDModifications)) {
    std::unordered_map<std::shared_ptr<ProductModel>, UDModifications> lists;
    for (auto& link : getModels<Link>()) {
        auto product = getModel<ProductModel>(link->product);
        auto modification = getModel<UDModification>(link->modification);
        if (product && modification)
            lists[product].push_back(modification);
        else
            markModelForRemoving(link);
    }
    // Goes over all products, not just the linked ones: those without a link get an empty list.
    for (auto& product : getModels<ProductModel>()) give(*product, std::move(lists[product]));
}

// Needs the index to be complete, as it finds each partner through getModel. A price without its
// product is marked for removal, like a link that lacks an end.
void BaseGEModelManager::linkModels() {
    for (auto& price : getModels<ProductPriceModel>()) {
        if (auto product = getModel<ProductModel>(price->product_id))
            product->price = price;
        else
            markModelForRemoving(price);
    }
    linkModifications<ProductModificationLinkModel>([](ProductModel& product, UDModifications modifications) {
        product.setModifications(std::move(modifications));
    });
    linkModifications<ProductInGameCurrencyLinkModel>(
        [](ProductModel& product, UDModifications modifications) {
            product.inGameCurrencyModifications = std::move(modifications);
        });
    // Bonus names that match no resource are skipped, and a resource without any gets an empty
    // list.
    for (auto& resource : getModels<ResourceModel>()) {
        std::vector<std::shared_ptr<ResourceModel>> bonusResources;
        if (auto names = bonusResourceNames_.find(resource->name()); names != bonusResourceNames_.end())
            for (auto& name : names->second)
                if (auto bonus = getModel<ResourceModel>(name)) bonusResources.push_back(bonus);
        resource->setBonusResourcesModels(std::move(bonusResources));
    }
}

// Adds the new model and saves it at once. An exception from the factory is logged and null is
// returned.
std::shared_ptr<GEModel> BaseGEModelManager::createModel(const Type& modelType, int id,
                                                         const std::string& name,
                                                         const std::optional<std::string>& description) {
    std::shared_ptr<GEModel> model;
    try {
        auto& factory = D::i<ModelFactoryProvider>()->getModelFactory(modelType);
        model = factory.createModel(modelType, id, name, description);
        if (!model) return nullptr;
        // Asks for the name that the model has now, as a factory may have chosen another than the
        // one passed in.
        if (getModelByName(modelType, model->name())) {
            addOrUpdateModelsByName(modelType, {model});
        } else { // a new device is told thousands
            model->setStatus(GEMStatus::Created);
            listOf(modelType).push_back(model);
            // One entry is added instead of calling buildIndex, which would go through the whole
            // list for each new model.
            index_[&modelType].add(model);
        }
        saveModels(modelType, {model});
    } catch (const std::exception& e) {
        DebugConsole::log(std::string("Failed to create model: ") + e.what(), LogType::Warning);
    }
    return model;
}

void BaseGEModelManager::saveModels(Action<bool> done) {
    ModelMap changed;
    for (auto& [type, list] : models_)
        for (auto& model : list)
            if (model->status() == GEMStatus::Created || model->status() == GEMStatus::Modified)
                changed[type].push_back(model);
    // With nothing to delete, the save starts at once; otherwise it waits for the answer to the
    // deletion. The exchange empties removedModels_, so the next save doesn't delete the same
    // models again.
    if (removedModels_.empty()) return save(std::move(changed), std::move(done));
    provider_->beginDeleteModels(std::exchange(removedModels_, {}),
                                 {this, [=, this] { save(changed, done); }});
}

// Saves just the given models, whatever their status. Removed ones keep waiting for the saveModels
// that goes through all types.
void BaseGEModelManager::saveModels(const Type& modelType, const GEModels& models, Action<bool> done) {
    save({{&modelType, {models.begin(), models.end()}}}, std::move(done));
}

void BaseGEModelManager::save(ModelMap models, Action<bool> done) {
    provider_->beginSaveModels(std::move(models), {this, [this, done = std::move(done)](bool saved) {
                                                       // The caller's own callback runs before the
                                                       // listeners of the general event.
                                                       done(saved);
                                                       onModelsSavingComplete.raise(saved);
                                                   }});
}

// A load while another is running is answered with failed, and the lists stay as they are.
void BaseGEModelManager::load() {
    if (loading_) {
        DebugConsole::log("processing of prev loading!", LogType::Error);
        return loadingEventHandler.raise({LoadingState::failed, "data loading error"});
    }
    resetGEModels();
    // Each load gets its own number, which also serves as the sign that one is running; 0 means
    // none.
    loading_ = ++loads_;
    ModelFilters wanted;
    for (auto& [type, list] : models_) wanted[type];
    provider_->beginLoadModels(std::move(wanted),
                               {this, [this, load = loading_](const std::optional<ModelMap>& models) {
                                    // Drops answers that are out of date: if load 3 was reset and
                                    // load 4 has begun, the answer to 3 finds 4 here and is
                                    // ignored.
                                    if (load == loading_) onLoaded(models);
                                }});
}

// Without entities of its own the game would pass off a damaged database as a game without levels. A module may do
// without.
bool BaseGEModelManager::isComplete(const ModelMap& loaded) const {
    bool isComplete = true;
    for (auto& [type, list] : models_) {
        if (loaded.contains(type)) continue;
        DebugConsole::log("can not find " + type->name() + " models!", LogType::Warning);
        // The loop goes on after a type that is lacking, so that each of them gets its warning. A
        // type that came with an empty list counts as found.
        isComplete = isComplete && GEModule::brings(*type);
    }
    return isComplete;
}

void BaseGEModelManager::onLoaded(const std::optional<ModelMap>& models) {
    try {
        // No models at all means that the provider failed.
        if (!models || !isComplete(*models)) return failLoading();
        // A type that the answer lacks keeps the empty list that resetGEModels left.
        for (auto& [type, list] : *models) models_[type] = CollectionUtils::toList<GEModel>(list);
        onLoadComplete();
    } catch (const std::exception& e) {
        DebugConsole::log(e);
        failLoading();
    }
}

void BaseGEModelManager::failLoading() {
    // Cleared before the event, so that a listener may call load again at once.
    loading_ = 0;
    loadingEventHandler.raise({LoadingState::failed, "data loading error"});
}

// The order matters: linkModels needs the index, and what it marks for removal has left the lists
// before the rest are set to Actual. Those removed wait for the next saveModels.
void BaseGEModelManager::onLoadComplete() {
    buildModelsCache();
    linkModels();
    for (auto& [type, list] : models_)
        for (auto& model : list)
            if (model->status() != GEMStatus::Hidden) model->setStatus(GEMStatus::Actual);
    // Both are set before the event, so listeners find the manager loaded and free for another
    // load.
    loading_ = 0;
    isLoaded_ = true;
    loadingEventHandler.raise({LoadingState::complete, {}});
}

// Empties the lists but keeps their keys, which tell load what to ask for. Setting loading_ to 0
// also makes a running load's answer void.
void BaseGEModelManager::resetGEModels() {
    loading_ = 0;
    for (auto& [type, list] : models_) list.clear();
    index_.clear();
}

}
