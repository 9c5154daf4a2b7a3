// Small parts for screens of conversations.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

// Its button leads to the next answers, or to the end.
class SkipConversationButton : public Scriptlet {
public:
    void skip();
    static void describe(Describe<SkipConversationButton>&);
};

// Shows a button once the text is complete.
class DialogueNextButtonController : public Scriptlet {
public:
    Ref<SceneNode> continueButton;

    void onTypeFinished();
    static void describe(Describe<DialogueNextButtonController>&);
};

}
