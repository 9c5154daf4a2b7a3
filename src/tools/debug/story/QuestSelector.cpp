#include "tools/debug/story/QuestSelector.h"

#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(QuestSelector) {
    d.base<BaseDebugComponent>();
    d.field("locationDropDown", &QuestSelector::locationDropDown);
    d.field("questsDropDown", &QuestSelector::questsDropDown);
    d.call("UpdateQuests", &QuestSelector::updateQuests);
    d.call("SelectQuest", &QuestSelector::selectQuest);
}

// The lists begin where the player is.
void QuestSelector::init() {
    BaseDebugComponent::init();
    questsModelsCache_ = StoryProgress::inOrder();
    auto& days = locationDropDown->options;
    for (auto& quest : questsModelsCache_)
        if (std::ranges::find(days, nameOf(quest->location)) == days.end())
            days.push_back(nameOf(quest->location));
    locationDropDown->onChange.add({this, &QuestSelector::updateQuests});
    auto open = StoryProgress::open();
    auto day = open.empty() ? days.begin() : std::ranges::find(days, nameOf(open[0]->location));
    if (!days.empty()) locationDropDown->setValue(int(day - days.begin()));
    auto& quests = questsDropDown->options;
    if (!open.empty())
        questsDropDown->setValue(int(std::ranges::find(quests, open[0]->name()) - quests.begin()));
}

void QuestSelector::updateQuests() {
    questsDropDown->options.clear();
    for (auto& quest : questsModelsCache_)
        if (nameOf(quest->location) == locationDropDown->chosen())
            questsDropDown->options.push_back(quest->name());
    questsDropDown->setValue(questsDropDown->options.empty() ? -1 : 0);
    questsDropDown->refresh();
}

void QuestSelector::selectQuest() {
    std::string name = questsDropDown->chosen();
    if (!name.empty()) ToolHand::doActs("quest " + name + "; quest " + name + " paid");
}

}
