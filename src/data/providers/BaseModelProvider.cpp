#include "data/providers/BaseModelProvider.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Workers.h"

namespace game {

void BaseModelProvider::ProcessLoadRequest(const ModelFilters& filters, LoadingAnswer answer) {
    storageDriver_->beginLoadData(filters, [filters, answer, wrapper = strategyWrapper_](const Value& data) {
        if (!data) return answer({});
        Workers::run([=] { return wrapper->LoadModels(filters, data); },
                     [answer](const JobResult<ModelMap>& models) {
                         if (models.error()) DebugConsole::Log(*models.error());
                         answer(models.error() ? std::optional<ModelMap>() : *models);
                     });
    });
}

void BaseModelProvider::write(const ModelMap& models, bool isDeletion, SavingAnswer answer) {
    Value prepared;
    try {
        prepared = strategyWrapper_->PrepareModels(models, isDeletion);
    } catch (const std::exception& e) {
        DebugConsole::Log(e);
        return answer(false);
    }
    storageDriver_->beginSaveData(prepared, answer);
}

}
