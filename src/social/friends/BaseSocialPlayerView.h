// One of several players: who that is, the place, and a number.
#pragma once

#include "social/friends/BaseSocialUserView.h"

namespace game {

class ISocialPlayerView {
public:
    virtual ~ISocialPlayerView() = default;
    virtual int rate() const = 0;
    virtual void setRate(int rate) = 0;
    virtual int score() const = 0;
    virtual void setScore(int score) = 0;
    virtual const SocialUserPtr& user() const = 0;
    virtual void setUser(const SocialUserPtr& user) = 0;
};

class BaseSocialPlayerView : public Scriptlet, public virtual ISocialPlayerView {
public:
    Ref<SceneNode> iSocialUserViewSceneNodeDelegate; // with an ISocialUserView

    int rate() const override { return rate_; }
    void setRate(int rate) override;
    int score() const override { return score_; }
    void setScore(int score) override;
    const SocialUserPtr& user() const override { return userView()->user(); }
    void setUser(const SocialUserPtr& user) override;

    static void describe(Describe<BaseSocialPlayerView>&);

protected:
    virtual void updateRate(int /*rate*/) {}
    virtual void updateScore(int /*score*/) {}
    virtual void setMe(bool /*isMe*/) {}         // it is the player
    virtual void setPlayer(bool /*isPlayer*/) {} // who plays this game

private:
    Ref<ISocialUserView> userView() const;

    int rate_ = 0, score_ = 0;
};

}
