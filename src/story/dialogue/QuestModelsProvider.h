// Serves a model for each of the StoryQuests. It can't be changed: saving is granted and stores nothing.
#pragma once

#include "data/providers/AbstractModelProvider.h"

namespace game {

class QuestModelsProvider : public AbstractModelProvider {
public:
    std::vector<const Type*> supportedTypes() const override;

protected:
    void processLoadRequest(const ModelFilters& modelTypesAndFilters, LoadingAnswer answer) override;
    void processSaveRequest(const ModelMap& models, SavingAnswer answer) override;
    void processDeleteRequest(const ModelMap& models, SavingAnswer answer) override;
};

}
