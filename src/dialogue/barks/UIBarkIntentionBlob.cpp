#include "dialogue/barks/UIBarkIntentionBlob.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IConversationStage.h"

namespace game {

DESCRIBE(UIBarkIntentionBlob) {
    d.base<AbstractBarkIntentionBlob>();
    d.field("bubble", &UIBarkIntentionBlob::bubble);
    d.field("icon", &UIBarkIntentionBlob::icon);
    d.field("spritesStorage", &UIBarkIntentionBlob::spritesStorage);
}
DESCRIBE(IsoUIBarkIntentionBlob) { d.base<UIBarkIntentionBlob>(); }
DESCRIBE(UIBarkIntentionBlobFromBlueprint) {
    d.base<IsoUIBarkIntentionBlob>();
    d.field("blueprints", &UIBarkIntentionBlobFromBlueprint::blueprints);
}

void UIBarkIntentionBlob::setupBlob() {
    icon->sprite = spritesStorage->sprite(iconName());
    bubble->appear();
}

void IsoUIBarkIntentionBlob::setupFollowTarget() {
    if (auto stage = S::di<IConversationStage>())
        bubble->follow(stage->barkPosition(characterName(), true),
                       stage->barkPosition(characterName(), false), false);
}

void UIBarkIntentionBlobFromBlueprint::setupBlob() {
    if (auto blueprint = blueprints->item(iconName()).as<SceneNode>())
        instantiate(blueprint, icon->node());
    else
        DebugConsole::log(Type::of(*this).fullName() + " instantiate of null", LogType::Error);
    bubble->appear();
}

}
