#include "story/quests/TaskRow.h"

#include "core/i18n/Localization.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(TaskRow) {
    d.base<Scriptlet>();
    d.field("picture", &TaskRow::picture);
    d.field("title", &TaskRow::title);
    d.field("about", &TaskRow::about);
    d.field("price", &TaskRow::price);
    d.field("open", &TaskRow::open);
    d.field("building", &TaskRow::building);
    d.field("buttonText", &TaskRow::buttonText);
    d.field("time", &TaskRow::time);
    d.field("bar", &TaskRow::bar);
}

void TaskRow::show(const StoryQuests::Quest* quest) {
    node()->setActive(quest);
    if (!quest) return;
    picture->sprite = Assets::load<Sprite>(quest->picture);
    title->text = Localization::get("quest_" + quest->name);
    std::string aboutKey = "quest_" + quest->name + "_about";
    if (about) about->text = Localization::exists(aboutKey) ? Localization::get(aboutKey) : "";
    if (price) price->text = Text::toText(quest->stars);
}

}
