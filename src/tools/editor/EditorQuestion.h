// A question of the level editor with two answers. While it is open nothing else changes. The key for back closes it, and nothing
// is decided.
#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace game {

class EditorQuestion : public Scriptlet {
public:
    struct Answer {
        std::string text;
        Action<> chosen;
    };

    Ref<Label> asked, first, second;
    Ref<InputField> field; // for a number

    void ask(const std::string& text, Answer first, Answer second);
    void askForNumber(const std::string& text, Answer first, Answer second);
    bool isOpen() const { return node()->isActive(); }

    // For the buttons.
    void answerFirst() { answer(onFirst_); }
    void answerSecond() { answer(onSecond_); }

    void onFrame() override;
    static void describe(Describe<EditorQuestion>&);

private:
    void answer(Action<> chosen);

    Action<> onFirst_, onSecond_;
};

}
