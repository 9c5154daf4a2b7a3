// Makes the entities that exist only in the player's progress, by the names in one section of it. They have no store
// of their own: saving them is done when the progress is saved.
#pragma once

#include "data/sync/GEUserDataFileStorage.h"

namespace game {

class GEUserDataPartialModelProvider : public AbstractModelProvider {
public:
    GEUserDataPartialModelProvider(std::shared_ptr<GEUserDataFileStorage> storage, const Type& modelType,
                                   std::string section)
        : storage_(std::move(storage)), modelType_(modelType), section_(std::move(section)) {}

    std::vector<const Type*> supportedTypes() const override { return {&modelType_}; }

protected:
    void processLoadRequest(const ModelFilters&, LoadingAnswer answer) override;
    void processSaveRequest(const ModelMap&, SavingAnswer answer) override { answer(true); }
    void processDeleteRequest(const ModelMap&, SavingAnswer answer) override { answer(false); }

private:
    const std::shared_ptr<GEUserDataFileStorage> storage_;
    const Type& modelType_;
    const std::string section_;
};

}
