#include "presentation/hud/LevelNameLabel.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "models/catalogue/LvlModel.h"

namespace game {

DESCRIBE(LevelNameLabel) {
    d.base<Scriptlet>();
    d.field("levelLabel", &LevelNameLabel::levelLabel);
}

void LevelNameLabel::Setup(const AbstractInGameCycleController& session) {
    show(session.CurrentLvl()->Name());
}

void LevelNameLabel::SetLvlFactory(IIngameLvlNameFactory& factory) { show(factory.GetLvlName()); }

void LevelNameLabel::show(const std::string& name) {
    name_ = name;
    levelLabel->text = engine::Text::format(Localization::Get("level"), name);
}

}
