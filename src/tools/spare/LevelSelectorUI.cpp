/*
 * Fills a drop-down with the names of all levels, and lets a separate button load one. The button
 * takes its level from RuxaLevelManager, not from the list.
 */
#include "tools/spare/LevelSelectorUI.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(LevelSelectorUI) { d.base<Scriptlet>(); }
DESCRIBE(LoadLvl) {
    d.base<Scriptlet>();
    d.call("Click", &LoadLvl::click);
}

void LevelSelectorUI::onStart() {
    auto list = node()->get<DropDown>();
    for (auto& level : D::i<AbstractGEManager>()->getModelManager()->getModels<LvlModel>())
        list->options.push_back(level->name());
}

// Chosen once, at the start: later clicks load this same level, and do nothing if there was none.
void LoadLvl::onStart() { lvlModel_ = RuxaLevelManager::instance()->getLastAvailableLevel(); }
void LoadLvl::click() {
    if (lvlModel_) D::i<IGameSceneLoader>()->loadLevel(lvlModel_);
}

}
