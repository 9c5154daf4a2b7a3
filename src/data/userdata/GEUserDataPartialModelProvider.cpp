/*
 * Answers a load request by waiting for the storage, then making one new model of modelType_ for
 * each key in section_ of its data, with the key as its name and -1 as its id.
 */
#include "data/userdata/GEUserDataPartialModelProvider.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/ModelFactory.h"

namespace game {

void GEUserDataPartialModelProvider::ProcessLoadRequest(const ModelFilters&, LoadingAnswer answer) {
    storage_->Load({this, [this, answer = std::move(answer)] {
                        auto& factory = D::I<ModelFactoryProvider>()->GetModelFactory(modelType_);
                        ModelMap models;
                        auto& list = models[&modelType_];
                        for (auto& name : storage_->Data()[section_].getKeys())
                            list.push_back(factory.CreateModel(modelType_, -1, name));
                        answer(models);
                    }});
}

}
