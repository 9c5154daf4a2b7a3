// Somebody in the social network, who is also a thing of its graph.
#pragma once

#include "core/ports/ISocialUser.h"
#include "net/social/FacebookGraphNode.h"

namespace game {

class FacebookUser : public FacebookGraphNode, public ISocialUser {
public:
    explicit FacebookUser(const std::string& userId = "") { FacebookGraphNode::setObjectId(userId); }

    Event<ISocialUser*>& profilePictureLoadingComplete() override { return profilePictureLoadingComplete_; }

    const std::string& id() const override { return objectId(); }
    const std::string& name() const override { return name_; }
    void setName(const std::string& name) override { name_ = name; }
    const JSONNode& profileData() const override { return profileData_; }
    void setProfileData(const JSONNode& data) override { profileData_ = data; }
    bool isAppInstalled() const override { return isAppInstalled_; }
    void setAppInstalled(bool isInstalled) override { isAppInstalled_ = isInstalled; }
    std::shared_ptr<IPictureDataSource> profilePicture() const override; // null for who isn't known

    bool parse(const JSONNode& data) override;               // false without an id
    void updateUserData(const std::string& userId) override; // ends in `getActionCompleted`
    // In the size that the network has. What is there already isn't fetched again.
    void loadProfilePicture(int width, int height) override;

protected:
    void setObjectId(const std::string& id) override {
        if (!id.empty()) FacebookGraphNode::setObjectId(id);
    }
    void onGetAction(const JSONNode& answer) override;

private:
    void onProfilePictureLoaded();

    Event<ISocialUser*> profilePictureLoadingComplete_;
    std::string name_;
    JSONNode profileData_;
    mutable std::shared_ptr<IPictureDataSource> profilePicture_; // once it was asked for
    bool isAppInstalled_ = false, isPictureLoading_ = false;
};

}
