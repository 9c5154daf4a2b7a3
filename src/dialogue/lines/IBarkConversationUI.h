// Shows lines as bubbles over the heads of those who speak, one for each of them. The scene's one registers itself.
#pragma once

#include "dialogue/lines/Subtitle.h"
#include "engine/base/Action.h"

namespace game {

class IBarkConversationUI {
public:
    virtual ~IBarkConversationUI() = default;

    // `onBlobTimeOut` is called once, when the line could be read.
    virtual void showSubtitle(std::shared_ptr<Subtitle> subtitle, Action<> onBlobTimeOut) = 0;
    virtual void hideSubtitle(std::shared_ptr<Subtitle> subtitle) = 0;
    virtual bool hasActiveBlob(int actorId) const = 0;
};

}
