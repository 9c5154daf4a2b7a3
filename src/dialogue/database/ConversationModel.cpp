#include "dialogue/database/ConversationModel.h"

namespace game {

DESCRIBE(ConversationModelUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "conversations");
}
DESCRIBE(ConversationModel) {
    d.base<DialogueModel>().creates<BaseModel>().creates<GEModel, int, std::string>();
}

bool ConversationModel::areValuesEqual(const DialogueModel& other) const {
    return dynamic_cast<const ConversationModel*>(&other) && other.name() == name();
}

JSONClass ConversationModel::toJson(bool saveClassType) const {
    JSONClass json = DialogueModel::toJson(saveClassType);
    json[triggerEventName] = trigEvent;
    json[conversationIdName] = name();
    json[conversationConditionName] = conversationCondition.toJson();
    return json;
}

void ConversationModel::fromJson(const JSONNode& json) {
    trigEvent = json[triggerEventName].asInt();
    setName(json[conversationIdName].value());
    conversationCondition = {};
    conversationCondition.parseJson(JSONNode(json[conversationConditionName]).toString());
}

}
