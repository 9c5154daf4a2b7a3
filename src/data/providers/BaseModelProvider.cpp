/*
 * Passes loaded data from the storage driver through a worker, where the wrapper makes models of
 * it, and data to write from the wrapper to the driver.
 */
#include "data/providers/BaseModelProvider.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Workers.h"

namespace game {

void BaseModelProvider::processLoadRequest(const ModelFilters& filters, LoadingAnswer answer) {
    storageDriver_->beginLoadData(filters, [filters, answer, wrapper = strategyWrapper_](const Value& data) {
        if (!data) return answer({});
        // The job has its own copies of the filters, the data and the wrapper's pointer, so it
        // doesn't touch the provider from another thread.
        Workers::run([=] { return wrapper->loadModels(filters, data); },
                     [answer](const JobResult<ModelMap>& models) {
                         if (models.error()) DebugConsole::log(*models.error());
                         answer(models.error() ? std::optional<ModelMap>() : *models);
                     });
    });
}

void BaseModelProvider::write(const ModelMap& models, bool isDeletion, SavingAnswer answer) {
    Value prepared;
    try {
        // Comes before the driver is called, so a throw leaves the store as it was.
        prepared = strategyWrapper_->prepareModels(models, isDeletion);
    } catch (const std::exception& e) {
        DebugConsole::log(e);
        return answer(false);
    }
    storageDriver_->beginSaveData(prepared, answer);
}

}
