// For whoever edits levels: no level is won yet, and there is as much of everything as there can be.
#pragma once

#include "data/spare/MockGEUserDataManager.h"

namespace game::editor {

class Match3EditorGEUserDataManager : public MockGEUserDataManager {
public:
    explicit Match3EditorGEUserDataManager(std::shared_ptr<AbstractGEModelManager> models)
        : MockGEUserDataManager(models), models_(std::move(models)) {}
    void load() override;

private:
    const std::shared_ptr<AbstractGEModelManager> models_;
};

}
