// The faces that there are, and which one is the player's. Who else needs a face takes it from here, too.
//
//   auto avatars = D::i<UserAvatarContainer>();
//   avatars->createView("seal", place);           fills the rectangle of that node
//   avatars->createCurrentAvatarView(place);      the player's, also after a change; a tap opens the choice
//
// Names are stored and sent to other players: never rename one. The address of a picture is a name, too; until it has
// arrived, and if it can't be had, the first face stands for it.
#pragma once

#include "lobby/avatars/AvatarView.h"
#include "lobby/avatars/IAvatarContainer.h"

namespace game {

class ImageLoader;

struct NameObjectPair {
    std::string name;
    bool isLocked = false; // until it is won
    bool isCommon = true;  // anybody may have it; false: only the player
    std::string image;     // its path
    static void describe(Describe<NameObjectPair>&);
};

class UserAvatarContainer : public Scriptlet, public IAvatarContainer {
public:
    // Variables of the story's scripts.
    static constexpr const char *userAvatarLuaName = "User_avatar",
                                *syncedLuaToServerName = "Synced"; // the game server knows name and face
    static constexpr const char* unlockedAvatarsKey = "unlockedAvatars"; // a persistent pref

    std::vector<NameObjectPair> items; // the first one is for who chose none
    Ref<SceneNode> viewBlueprint;      // an AvatarView
    std::string changeNamePopup = "changeName";

    Event<Ref<Sprite>> onCurrentAvatarChanged;

    std::string currentAvatarName();
    void setCurrentAvatarName(const std::string& name);
    Ref<Sprite> currentAvatar() { return spriteOrFirst(currentAvatarName()); }
    bool needGoldenFrame() const;

    Ref<Sprite> getSprite(const std::string& name); // absent: nobody knows it, or it hasn't arrived yet
    std::vector<std::string> getFilteredAvatarNames(bool excludeLocked, bool excludeNotCommon) const;
    bool isLocked(const std::string& name) const;
    void unlock(const std::string& name); // for good

    void addPicture(const std::string& name, Ref<Sprite> sprite); // for this run of the game
    void setUserAvatar(const std::string& name, Ref<Sprite> sprite);
    // What can't be had is never answered. Several who ask for one picture share the request.
    void download(const std::string& url, Action<Ref<Sprite>> done);

    Ref<AvatarView> createView(const std::string& name, const Ref<SceneNode>& parent);
    Ref<AvatarView> createCurrentAvatarView(const Ref<SceneNode>& parent);
    void openChangeNamePopup();

    void registrateAvatarDecorator(Ref<IUserAvatarDecorator> decorator) override;
    void unregistrateAvatarDecorator(const Ref<IUserAvatarDecorator>& decorator) override;

    void onCreate() override;
    static void describe(Describe<UserAvatarContainer>&);

private:
    const NameObjectPair* find(const std::string& name) const;
    Ref<Sprite> spriteOrFirst(const std::string& name);
    void onDownloaded(const std::string& url, Ref<Sprite> sprite);
    Steplet writeUnlocked();

    std::map<std::string, Ref<Sprite>> avatarsMap_;                   // what was asked for, by name
    std::map<std::string, std::vector<Action<Ref<Sprite>>>> waiting_; // for pictures that are on their way
    std::set<std::string> newlyUnlocked_;                             // until the player's data is there
    std::string currentAvatarName_;                                   // as this run of the game has told it
    std::vector<Ref<IUserAvatarDecorator>> avatarDecorators_;
    Ref<ImageLoader> loader_;
};

}
