// Walks through a running conversation, from state to state, until it ends.
#pragma once

#include "dialogue/lines/ConversationState.h"
#include "engine/base/Action.h"

namespace game {

namespace parlivo {
class ConversationModel;
}
class ConversationView;

class IConversationController {
public:
    virtual ~IConversationController() = default;

    virtual std::string conversationStartMessageString() const = 0;
    virtual std::string conversationEndMessageString() const = 0;
    virtual bool isActive() const = 0;
    virtual std::shared_ptr<CharacterInfo> actorInfo() const = 0;
    virtual std::shared_ptr<CharacterInfo> conversantInfo() const = 0;
    virtual std::shared_ptr<parlivo::ConversationModel> conversationModel() const = 0;
    virtual Ref<ConversationView> conversationView() const = 0;
    virtual std::shared_ptr<ConversationState> state() const = 0; // null before the first line and at the end

    // `endConversationHandler` is called once, unless the conversation is closed silently.
    virtual void open(std::shared_ptr<parlivo::ConversationModel> model, Ref<ConversationView> view,
                      bool alwaysForceResponseMenu, Action<> endConversationHandler, bool delayStart) = 0;
    virtual void close(bool silent) = 0;
    virtual void gotoState(std::shared_ptr<ConversationState> state) = 0; // null: it is over
    virtual void gotoFirstResponse() = 0;
    virtual void setActorPortrait(const std::string& actorName, int pic) = 0; // see CharacterInfo::pic
};

}
