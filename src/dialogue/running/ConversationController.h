// Walks through a conversation from one entry to the next, as the answers say.
#pragma once

#include "dialogue/running/IConversationController.h"

namespace game {

// Holds one conversation from open to close. Model, view and state are shared with others through
// the getters, and a derived class can change the messages, the step after a line and the final
// callback. It has to be owned by a shared_ptr for shared_from_this to work.
class ConversationController : public std::enable_shared_from_this<ConversationController>,
                               public virtual IConversationController {
public:
    // Broadcast to the participants by open; the one below by close.
    std::string conversationStartMessageString() const override { return "OnConversationStart"; }
    std::string conversationEndMessageString() const override { return "OnConversationEnd"; }
    bool isActive() const override { return isActive_; }
    std::shared_ptr<CharacterInfo> actorInfo() const override;
    std::shared_ptr<CharacterInfo> conversantInfo() const override;
    std::shared_ptr<parlivo::ConversationModel> conversationModel() const override { return model_; }
    Ref<ConversationView> conversationView() const override { return view_; }
    std::shared_ptr<ConversationState> state() const override { return state_; }

    // Connects model and view and, unless delayStart is set, enters the first state.
    void open(std::shared_ptr<parlivo::ConversationModel> model, Ref<ConversationView> view,
              bool alwaysForceResponseMenu, Action<> endConversationHandler, bool delayStart) override;
    void close(bool silent) override;
    // Null closes the conversation.
    void gotoState(std::shared_ptr<ConversationState> state) override;
    void gotoFirstResponse() override;
    void setActorPortrait(const std::string& actorName, int pic) override;

protected:
    virtual void onFinishedSubtitle();
    // Reached from close once the participants have been informed, and not at all when the close
    // is silent.
    virtual void doEndConversationCallback() { endConversationHandler_(); }
    // The only answer, when it needs no menu.
    std::shared_ptr<Response> autoResponse() const;

private:
    void onSelectedResponse(const SelectedResponseEventArgs& choice);

    std::shared_ptr<parlivo::ConversationModel> model_;
    LifeRef<ConversationView> view_;
    // Null until the first gotoState and again after close.
    std::shared_ptr<ConversationState> state_;
    Action<> endConversationHandler_;
    // True from open until the first close, which uses it to run just once.
    bool isActive_ = false, alwaysForceResponseMenu_ = false;
};

}
