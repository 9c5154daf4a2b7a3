// A row with a person, in all lists of friends: face, name, a line about them, and at its right end one of the things that stand
// there, by its name.
#pragma once

#include "engine/ui/Label.h"
#include "social/friends/VexelSocialUserView.h"

namespace game {

class PersonRow : public Scriptlet {
public:
    Ref<VexelSocialUserView> person;
    Ref<SceneNode> ownFace, ownCard; // of the player; face and card of a friend are hidden then
    Ref<SceneNode> face, card;
    Ref<Label> about;
    Ref<SceneNode> sign; // behind the words, that the friend is stuck
    Ref<SceneNode> ends;

    // A row serves for one person after another, so this comes first. `pressed`: a button, or the tick.
    void begin(int index, Action<int> pressed);
    void showFriend(const SocialUserPtr& user);
    void showPlayer();
    void showAbout(const std::string& text, bool isStuck = false);
    Ref<SceneNode> showEnd(std::string_view name); // empty: nothing

    void onPress() { pressed_(index_); }
    static void describe(Describe<PersonRow>&);

private:
    void showWhose(bool isPlayer);

    int index_ = 0; // in the list
    Action<int> pressed_;
};

}
