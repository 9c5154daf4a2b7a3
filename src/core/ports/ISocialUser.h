// A person in the social network.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IPictureDataSource.h"

namespace game {

class ISocialUser {
public:
    virtual ~ISocialUser() = default;
    virtual Event<ISocialUser*>& profilePictureLoadingComplete() = 0; // also when it can't be had

    virtual const std::string& id() const = 0; // in the network
    virtual const std::string& name() const = 0;
    virtual void setName(const std::string& name) = 0;
    virtual const JSONNode& profileData() const = 0; // as the network has told it
    virtual void setProfileData(const JSONNode& data) = 0;
    virtual bool isAppInstalled() const = 0; // plays this game
    virtual void setAppInstalled(bool isInstalled) = 0;
    virtual std::shared_ptr<IPictureDataSource> profilePicture() const = 0; // may be null

    virtual void updateUserData(const std::string& id) = 0; // asks the network anew
    virtual void loadProfilePicture(int width, int height) = 0;
};

using SocialUserPtr = std::shared_ptr<ISocialUser>;
using SocialUsers = std::vector<SocialUserPtr>;

}
