// Shows a person of the social network, whose picture is fetched when it isn't there yet.
#pragma once

#include "core/ports/ISocialUser.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ISocialUserView {
public:
    virtual ~ISocialUserView() = default;
    virtual const SocialUserPtr& user() const = 0;
    virtual void setUser(const SocialUserPtr& user) = 0; // null changes nothing
};

class BaseSocialUserView : public Scriptlet, public virtual ISocialUserView {
public:
    static constexpr int pictureSize = 64;

    const SocialUserPtr& user() const override { return user_; }
    void setUser(const SocialUserPtr& user) override;

    static void describe(Describe<BaseSocialUserView>&);

protected:
    virtual void updateUserProfilePicture();
    virtual void onProfilePictureLoadingComplete(ISocialUser* user); // also when it can't be had

private:
    void stopListening();

    SocialUserPtr user_;
};

}
