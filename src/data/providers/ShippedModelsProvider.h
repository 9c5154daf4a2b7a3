// Serves the models of a type that ship as an asset, made anew for each load. They can't be changed: saving is granted and
// stores nothing.
#pragma once

#include "data/providers/AbstractModelProvider.h"

namespace game {

class ShippedModelsProvider : public AbstractModelProvider {
public:
    using Models = std::function<ModelMap()>;
    ShippedModelsProvider(const Type& type, Models models) : type_(type), models_(std::move(models)) {}

    std::vector<const Type*> supportedTypes() const override { return {&type_}; }

protected:
    void processLoadRequest(const ModelFilters&, LoadingAnswer answer) override { answer(models_()); }
    void processSaveRequest(const ModelMap&, SavingAnswer answer) override { answer(true); }
    void processDeleteRequest(const ModelMap& models, SavingAnswer answer) override {
        answer(models.empty());
    }

private:
    const Type& type_;
    const Models models_;
};

}
