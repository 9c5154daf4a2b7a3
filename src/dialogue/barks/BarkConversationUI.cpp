/*
 * Makes each kind of bubble by instantiating its template under uiRoot and taking the wanted
 * component from the copy. The base class calls the create methods, then configures and shows what
 * they return. All of them go through make(), so a template that isn't set is handled in one
 * place.
 */
#include "dialogue/barks/BarkConversationUI.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(BarkConversationUI) {
    d.base<AbstractBarkConversationUI>();
    d.field("uiRoot", &BarkConversationUI::uiRoot);
    d.field("subtitleBlob", &BarkConversationUI::subtitleBlob);
    d.field("intentionBlob", &BarkConversationUI::intentionBlob);
    d.field("containerBlueprint", &BarkConversationUI::containerBlueprint);
}

template<class Blob> Ref<Blob> BarkConversationUI::make(const Ref<SceneNode>& blueprint) {
    if (blueprint) return instantiate(blueprint, uiRoot)->get<Blob>();
    // Names the actual class of the object, which helps to find the one whose template isn't set.
    // The callers in the base class check for the empty result.
    DebugConsole::log(Type::of(*this).fullName() + " instantiate of null", LogType::Error);
    return {};
}

// What was said before lies over it until it is gone.
Ref<AbstractBarkBlob> BarkConversationUI::createSubtitleBlob() {
    auto blob = make<AbstractBarkBlob>(subtitleBlob);
    // Only bubbles with a line are moved to the front of their siblings; signs stay where
    // instantiate puts them.
    if (blob) blob->node()->toFirst();
    return blob;
}

Ref<AbstractBarkIntentionBlob> BarkConversationUI::createIntentionBlob() {
    return make<AbstractBarkIntentionBlob>(intentionBlob);
}

Ref<AbstractBarkIntentionBlob> BarkConversationUI::createIntentionBlobFromBlueprint() {
    return make<AbstractBarkIntentionBlob>(containerBlueprint);
}

}
