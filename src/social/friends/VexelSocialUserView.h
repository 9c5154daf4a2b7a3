// Face and name. Until the picture is there, and if it can't be had, something else stands for it.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/friends/BaseSocialUserView.h"

namespace game {

class VexelSocialUserView : public BaseSocialUserView {
public:
    Ref<Image> pictureHolder;
    Ref<Label> userName;    // may be missing
    Ref<SceneNode> standIn; // likewise

    static void describe(Describe<VexelSocialUserView>&);

protected:
    void updateUserProfilePicture() override;
    void onProfilePictureLoadingComplete(ISocialUser* user) override;

private:
    void showPicture(Ref<Sprite> picture); // none: what stands for it
};

}
