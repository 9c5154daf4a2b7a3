#include "dialogue/database/Condition.h"

#include "dialogue/Lua.h"
#include "dialogue/database/QuestLog.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(QuestCondition) {
    d.field("questName", &QuestCondition::questName);
    d.field("questState", &QuestCondition::questState);
}
DESCRIBE(Condition) {
    d.field("luaConditions", &Condition::luaConditions);
    d.field("questConditions", &Condition::questConditions);
    d.field("acceptedTags", &Condition::acceptedTags);
    d.field("acceptedSceneNodes", &Condition::acceptedSceneNodes);
}

bool QuestCondition::isTrue() const {
    return questName.empty() || QuestLog::isQuestInStateMask(questName, questState);
}

bool Condition::isTrue(Ref<SceneNode> interactor) const {
    auto isAmong = [](auto& list, const auto& one) {
        return list.empty() || std::ranges::find(list, one) != list.end();
    };
    return std::ranges::all_of(luaConditions, Lua::isTrue) &&
           std::ranges::all_of(questConditions, &QuestCondition::isTrue) &&
           (!interactor ||
            (isAmong(acceptedTags, interactor->tag) && isAmong(acceptedSceneNodes, interactor)));
}

JSONNode Condition::toJson() const {
    JSONArray list;
    for (auto& condition : luaConditions) list.add(condition);
    return list;
}

void Condition::parseJson(const std::string& text) {
    auto list = JSONNode::parse(text).childs();
    if (list.empty()) return;
    luaConditions.clear();
    for (auto& condition : list) luaConditions.push_back(condition.value());
}

}
