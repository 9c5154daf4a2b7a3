// A model provider made of two halves: a driver that reads and writes the store, and a wrapper that knows how models
// look in it.
#pragma once

#include "data/providers/AbstractModelProviderStorageDriver.h"
#include "data/providers/AbstractModelProviderStrategyWrapper.h"

namespace game {

// Needs no queue of its own: the base class hands it one request at a time.
class BaseModelProvider : public AbstractModelProvider {
public:
    // Neither may be null: both are used without a check.
    BaseModelProvider(std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver,
                      std::shared_ptr<AbstractModelProviderStrategyWrapper> strategyWrapper)
        : storageDriver_(std::move(storageDriver)), strategyWrapper_(std::move(strategyWrapper)) {}

    std::vector<const Type*> supportedTypes() const override { return strategyWrapper_->modelTypes(); }

    std::shared_ptr<const AbstractModelProviderStrategy> getStrategyForType(const Type& type) const override {
        return strategyWrapper_->getStrategyForType(type);
    }

protected:
    // Answers nothing, as opposed to an empty map, when the driver has no data or the wrapper
    // throws.
    void processLoadRequest(const ModelFilters& modelTypesAndFilters, LoadingAnswer answer) override;
    void processSaveRequest(const ModelMap& models, SavingAnswer answer) override {
        write(models, false, answer);
    }
    void processDeleteRequest(const ModelMap& models, SavingAnswer answer) override {
        write(models, true, answer);
    }

private:
    // Saving and deleting both end in the driver's `beginSaveData`; the flag lets `prepareModels`
    // tell them apart.
    void write(const ModelMap& models, bool isDeletion, SavingAnswer answer);

    const std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver_;
    // Shared, since the job of a running load holds the wrapper, too.
    const std::shared_ptr<AbstractModelProviderStrategyWrapper> strategyWrapper_;
};

}
