// The player types what the story remembers in one of its variables.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class DialogueInputFieldPopup : public VexelUIPopup {
public:
    static constexpr const char* syncedLuaToServerName = "Synced"; // false: the server doesn't know it yet

    Ref<Label> header;
    Ref<InputField> inputField;
    Ref<Label> example; // in an empty field: the text "<variable>_example"
    Ref<Button> done;
    Ref<SceneNode> notYet; // in place of it while the field is empty

    // A label, the variable, the greatest number of letters, whether the field begins empty, and whether it must be
    // filled. With the label "var=Title" the value of that variable is the header, else the text "<variable>_input".
    void objectiveInit(const PopupArguments& arguments) override;
    void onCloseButton() override; // not with an empty field
    void onBack();                 // without having written anything

    static void describe(Describe<DialogueInputFieldPopup>&);

private:
    void showWhetherFilled();

    std::string variableName_;
};

}
