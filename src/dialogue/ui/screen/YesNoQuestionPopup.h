// Asks for a yes, the answer 0, or a no, the answer 1.
#pragma once

#include "ui/popups/QuestionPopup.h"

namespace game {

class YesNoQuestionPopup : public VexelUIPopup, public virtual IQuestionPopup {
public:
    Ref<Button> acceptButton, rejectButton;

    Value answer() const override { return answer_; }
    void setDefaultAnswerValue(Value answer) override { answer_ = std::move(answer); }

    void onCreate() override;
    static void describe(Describe<YesNoQuestionPopup>&);

private:
    void close(int answer);

    Value answer_;
};

}
