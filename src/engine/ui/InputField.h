// A text that the player types into a label. A touch brings the caret, a touch elsewhere or Return ends it.
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"

namespace engine {

class InputField : public Selectable {
public:
    Ref<Label> label;
    int limit = 0; // letters; 0: any number
    bool readOnly = false;
    Event<std::string> onChange, onEnd;

    const std::string& text() const { return text_; }
    void setText(std::string text); // raises onChange if it changed
    void focus();
    void end(); // takes the caret away
    bool isFocused() const { return isFocused_; }

    void onFrame() override;
    void onDisable() override;
    static void describe(Describe<InputField>&);

protected:
    void use() override { focus(); }

private:
    void type();

    std::string text_;
    bool isFocused_ = false;
};

}
