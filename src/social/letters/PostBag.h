// What the player sends and takes with single taps. It goes as soon as what went before is through, also when the window is
// closed by then.
//
//   D::i<PostBag>()->send("send_life", greta);
//   D::i<PostBag>()->take(letter);
#pragma once

#include "social/letters/SocialRequestController.h"

namespace game {

class PostBag : public Scriptlet {
public:
    void send(const std::string& type, const SocialUserPtr& to);
    void take(const UserRequest& letter);
    bool isOnItsWay(const std::string& type, const std::string& userId) const; // also when it has arrived
    bool isTaking(const UserRequest& letter) const;

    Event<> changed;

    static void describe(Describe<PostBag>&);

private:
    struct Parcel {
        std::string type;
        SocialUserPtr to;
    };
    Steplet work();
    Steplet sendAll();
    Steplet takeAll();
    void settle(bool isDone);

    std::vector<Parcel> sent_; // those that wait, and those that are on their way
    UserRequests taken_;
    Steplet work_;
};

}
