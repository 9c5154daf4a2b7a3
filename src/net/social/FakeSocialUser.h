// A person of whom nothing is known but the id and what others set.
#pragma once

#include "core/ports/ISocialUser.h"

namespace game {

// Holds in memory what it is given and asks no network for more. updateUserData() and
// loadProfilePicture() do nothing and raise no event, so a caller can't wait for an answer from
// them.
class FakeSocialUser : public ISocialUser {
public:
    explicit FakeSocialUser(std::string uid) : uid_(std::move(uid)) {}

    Event<ISocialUser*>& profilePictureLoadingComplete() override { return profilePictureLoadingComplete_; }
    // A reference to the member, as with the name and the profile: it is good only as long as the
    // user lives.
    const std::string& id() const override { return uid_; }
    const std::string& name() const override { return name_; }
    void setName(const std::string& name) override { name_ = name; }
    const JSONNode& profileData() const override { return profileData_; }
    void setProfileData(const JSONNode& data) override { profileData_ = data; }
    bool isAppInstalled() const override { return isAppInstalled_; }
    void setAppInstalled(bool isInstalled) override { isAppInstalled_ = isInstalled; }
    // Null at all times, so whoever shows a user has to manage without a picture.
    std::shared_ptr<IPictureDataSource> profilePicture() const override { return nullptr; }
    void updateUserData(const std::string&) override {}
    void loadProfilePicture(int, int) override {}

private:
    Event<ISocialUser*> profilePictureLoadingComplete_;
    // The id is fixed by the constructor, while the name stays empty until setName().
    std::string uid_, name_;
    JSONNode profileData_;
    bool isAppInstalled_ = false;
};

}
