// Asks the player something: a text and a button for each answer. The first button is a part of the template, the
// others are copies, of a second one if there is any. Without words of its opener it says what the template says.
#pragma once

#include "core/i18n/UILocalize.h"
#include "engine/ui/Button.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class IQuestionPopup {
public:
    virtual ~IQuestionPopup() = default;
    virtual Value answer() const = 0;
    virtual void setDefaultAnswerValue(Value answer) = 0; // until a button gives another one
};

class QuestionPopup : public VexelUIPopup, public virtual IQuestionPopup {
public:
    Ref<UILocalize> messageText;
    Ref<Button> button, otherButton;

    // The key of the message, or the message itself, then the keys of the buttons. Answers are their numbers, from 0.
    void objectiveInit(const PopupArguments& arguments) override;

    Value answer() const override { return answer_; }
    void setDefaultAnswerValue(Value answer) override { answer_ = std::move(answer); }

    void onStart() override;
    static void describe(Describe<QuestionPopup>&);

private:
    void say(const std::string& message);
    void bind(const Ref<Button>& button, int answer, const std::string& key);

    Value answer_ = 0;
    bool isAsked_ = false;
};

}
