// Leaves the models of some types out of every save.
#pragma once

#include "data/providers/BaseModelProvider.h"

namespace game {

// Takes the listed types out of a save and hands the rest to the base. Only saving is changed
// here; loading and deleting go on as in the base.
class SaveFiltratingModelProvider : public BaseModelProvider {
public:
    SaveFiltratingModelProvider(std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver,
                                std::shared_ptr<AbstractModelProviderStrategyWrapper> strategyWrapper,
                                std::vector<const Type*> notSavingTypes)
        : BaseModelProvider(std::move(storageDriver), std::move(strategyWrapper)),
          notSavingTypes_(std::move(notSavingTypes)) {}

protected:
    void processSaveRequest(const ModelMap& models, SavingAnswer answer) override {
        // The caller's map is const, so the types are erased from a copy. If none remain, the base
        // still gets the empty map and gives the answer.
        ModelMap saved = models;
        for (const Type* type : notSavingTypes_) saved.erase(type);
        BaseModelProvider::processSaveRequest(saved, std::move(answer));
    }

private:
    const std::vector<const Type*> notSavingTypes_;
};

}
