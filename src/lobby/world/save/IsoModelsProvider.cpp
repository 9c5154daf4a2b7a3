/*
 * Answers model requests for the island from the main collection in memory. Loading ignores the
 * filters and gives all its models, saving reports success without writing, and deleting succeeds
 * only for an empty map.
 */
#include "lobby/world/save/IsoModelsProvider.h"

#include "lobby/world/save/IsoObjectsModelCollection.h"

namespace game {

std::vector<const Type*> IsoModelsProvider::supportedTypes() const { return {&Type::of<IsoModel>()}; }

void IsoModelsProvider::processLoadRequest(const ModelFilters&, LoadingAnswer answer) {
    ModelMap models;
    models.add(IsoObjectsModelCollection::mainInstance()->getIsoModels());
    answer(models);
}

void IsoModelsProvider::processSaveRequest(const ModelMap&, SavingAnswer answer) { answer(true); }
void IsoModelsProvider::processDeleteRequest(const ModelMap& models, SavingAnswer answer) {
    answer(models.empty());
}

}
