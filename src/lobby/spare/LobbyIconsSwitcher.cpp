/*
 * Switches icons on or off once, at the start, by the number of the last available level.
 */
#include "lobby/spare/LobbyIconsSwitcher.h"

#include "engine/base/Text.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(LobbyIconsSwitcher) {
    d.base<Scriptlet>();
    d.field("Levels", &LobbyIconsSwitcher::levels);
    d.field("Icons", &LobbyIconsSwitcher::icons);
}

void LobbyIconsSwitcher::onStart() {
    auto manager = RuxaLevelManager::instance();
    auto level = manager ? manager->getLastAvailableLevel() : nullptr;
    // No manager, no level or a name that is no number counts as 0.
    int number = level ? Text::parse<int>(level->name()).value_or(0) : 0;
    // The shorter list decides; icons beyond it stay as they are.
    for (size_t i = 0; i < std::min(levels.size(), icons.size()); ++i)
        icons[i]->setActive(number >= levels[i]);
}

}
