// Shows the player's answers, below the line that they answer.
#pragma once

#include "dialogue/lines/ConversationState.h"
#include "dialogue/ui/base/AbstractUISubtitleControls.h"

namespace game {

enum class ResponseButtonAlignment {
    ToFirst,
    ToLast
}; // the buttons that answers take when there are too many

class AbstractUIResponseMenuControls : public AbstractUIControls {
public:
    using Responses = ConversationState::Responses;

    ResponseButtonAlignment buttonAlignment = ResponseButtonAlignment::ToFirst;
    bool showUnusedButtons = false;

    virtual AbstractUISubtitleControls& subtitleReminder() = 0;
    virtual void clearResponseButtons() = 0;
    // A click on a button sends "OnClick" with its answer to the target.
    virtual void setResponseButtons(const Responses& responses, const Ref<SceneNode>& target,
                                    bool customView) = 0;
    virtual void startTimer(float timeout) = 0;
    virtual void updateLanguage() {} // the answers' texts have changed
    virtual void setPCPortrait(const Ref<Sprite>&, const std::string& /*name*/) {}
    virtual void setActorPortraitTexture(const std::string& /*actorName*/, const Ref<Sprite>&) {}

    // Without answers it hides.
    void showResponses(const std::shared_ptr<Subtitle>& subtitle, const Responses& responses,
                       const Ref<SceneNode>& target);

    static void describe(Describe<AbstractUIResponseMenuControls>&);
};

}
