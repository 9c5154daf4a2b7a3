// Says nothing: for scenes in which conversations are over at once.
#pragma once

#include "dialogue/running/IConversationController.h"

namespace game {

// A conversation without content. Opened with delayStart it stays active until somebody moves or
// closes it; any state it is sent to, null or not, ends it.
class MockConversationController : public virtual IConversationController {
public:
    std::string conversationStartMessageString() const override { return {}; }
    std::string conversationEndMessageString() const override { return {}; }
    bool isActive() const override { return isActive_; }
    std::shared_ptr<CharacterInfo> actorInfo() const override { return {}; }
    std::shared_ptr<CharacterInfo> conversantInfo() const override { return {}; }
    // ParlivoController takes a null model as a null first state, which leads straight to the end.
    std::shared_ptr<parlivo::ConversationModel> conversationModel() const override { return {}; }
    Ref<ConversationView> conversationView() const override;
    std::shared_ptr<ConversationState> state() const override { return {}; }

    // Without delayStart the handler is called before this returns, so the caller must be ready
    // for the end by then.
    void open(std::shared_ptr<parlivo::ConversationModel>, Ref<ConversationView> view, bool,
              Action<> endConversationHandler, bool delayStart) override;
    void close(bool silent) override;
    void gotoState(std::shared_ptr<ConversationState>) override { close(false); }
    void gotoFirstResponse() override { close(false); }
    void setActorPortrait(const std::string&, int) override {}

private:
    Action<> endConversationHandler_;
    // True from open() to close(), so that the handler is called once for each opening.
    bool isActive_ = false;
};

}
