// Levels get no board that nobody has asked for: they would count as changed.
#pragma once

#include "models/catalogue/Match3LevelManager.h"

namespace game::editor {

class Match3EditorLevelManager : public Match3LevelManager {
public:
    using Match3LevelManager::Match3LevelManager;

protected:
    void loadAhead(const Level&) override {}
};

}
