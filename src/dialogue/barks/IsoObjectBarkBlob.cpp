#include "dialogue/barks/IsoObjectBarkBlob.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IConversationStage.h"

namespace game {

DESCRIBE(IsoObjectBarkBlob) { d.base<UIBarkBlob>(); }

void IsoObjectBarkBlob::setupFollowTarget() {
    auto stage = S::di<IConversationStage>();
    if (!stage) return;
    auto& speaker = subtitle()->speakerInfo->nameInDatabase;
    bool isLeft =
        subtitle()->dialogueEntry && subtitle()->dialogueEntry->barkLocation == parlivo::BarkLocation::Left;
    bubble->follow(stage->barkPosition(speaker, true), stage->barkPosition(speaker, false), isLeft);
}

}
