/*
 * Writes a level's name into its label. Both setup() and setLvlFactory() end in show(), which
 * wraps the name in localised words.
 */
#include "presentation/hud/LevelNameLabel.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(LevelNameLabel) {
    d.base<Scriptlet>();
    d.field("levelLabel", &LevelNameLabel::levelLabel);
}

void LevelNameLabel::setup(const AbstractInGameCycleController& session) {
    show(nameOf(*session.currentLvl()));
}

// A name without a slash comes back whole.
std::string LevelNameLabel::nameOf(const LvlModel& level) {
    return engine::Text::split(level.name(), "/").back();
}

void LevelNameLabel::setLvlFactory(IIngameLvlNameFactory& factory) { show(factory.getLvlName()); }

void LevelNameLabel::show(const std::string& name) {
    // The bare name is kept for text().
    name_ = name;
    levelLabel->text = engine::Text::format(Localization::get("level"), name);
}

}
