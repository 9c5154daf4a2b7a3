// Makes the bubbles of templates.
#pragma once

#include "dialogue/barks/AbstractBarkConversationUI.h"

namespace game {

class BarkConversationUI : public AbstractBarkConversationUI {
public:
    // The parent of every new bubble, whichever template it comes from.
    Ref<SceneNode> uiRoot;
    // One that isn't set costs only its own kind of bubble: an error is logged and the others
    // still work.
    Ref<SceneNode> subtitleBlob, intentionBlob, containerBlueprint; // switched off

    static void describe(Describe<BarkConversationUI>&);

protected:
    Ref<AbstractBarkBlob> createSubtitleBlob() override;
    Ref<AbstractBarkIntentionBlob> createIntentionBlob() override;
    Ref<AbstractBarkIntentionBlob> createIntentionBlobFromBlueprint() override;

private:
    // Blob is the component to fetch from the copy.
    template<class Blob> Ref<Blob> make(const Ref<SceneNode>& blueprint);
};

}
