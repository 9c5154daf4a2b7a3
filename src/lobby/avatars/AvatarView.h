// A face, which fills the rectangle of its parent. UserAvatarContainer makes them.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class UserAvatarContainer;

class AvatarView : public Scriptlet {
public:
    Ref<Image> image;
    OnOffObjects goldTicketMember; // the golden frame

    Ref<AvatarView> init(Ref<Sprite> sprite);
    void setSprite(Ref<Sprite> sprite);
    void setGoldenFrame(bool isOn) { goldTicketMember.setStatus(isOn); }
    void subscribeToChanges(Ref<UserAvatarContainer> container); // shows the player's face from now on
    void addOnClickAction(Action<Ref<AvatarView>> action);       // the first one makes a button of it
    void removeAllListeners();                                   // taps are for what it lies on again

    static void describe(Describe<AvatarView>&);

private:
    Ref<Button> button_;
    Ref<UserAvatarContainer> userAvatarContainer_;
};

}
