// A field for the title of a conversation, and a button that begins it.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class ConversationStarter : public BaseDebugTool { // of a quick menu, which closes
public:
    Ref<InputField> textInputField;

    void startConversation();
    static void describe(Describe<ConversationStarter>&);

private:
    void startConversationAction();
};

class DebugToolStartConversation : public BaseDebugComponent {
public:
    Ref<InputField> conversationName;
    Ref<Button> button;

    void startConversation();
    static void describe(Describe<DebugToolStartConversation>&);

protected:
    void init() override;
};

}
