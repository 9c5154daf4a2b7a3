#include "data/sync/GEUserDataPartialModelProvider.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/ModelFactory.h"

namespace game {

void GEUserDataPartialModelProvider::processLoadRequest(const ModelFilters&, LoadingAnswer answer) {
    storage_->load({this, [this, answer = std::move(answer)] {
                        auto& factory = D::i<ModelFactoryProvider>()->getModelFactory(modelType_);
                        ModelMap models;
                        auto& list = models[&modelType_];
                        for (auto& name : storage_->data()[section_].getKeys())
                            list.push_back(factory.createModel(modelType_, -1, name));
                        answer(models);
                    }});
}

}
