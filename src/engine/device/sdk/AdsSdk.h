// A network that shows films and banners of others. Each show gets one final answer, in a later frame: `rewarded`,
// `closed` without it, `shown` or `failed`.
//
// After `opened` there is always a `closed` or `failed`, whatever becomes of the film: until then the game takes no touch, for three
// minutes. A banner lies on top of the game, which makes room for it by Screen::setNotch().
//
// This stand-in starts, and has nothing to show.
#pragma once

#include "engine/base/Event.h"
#include "engine/device/sdk/LateAnswers.h"

namespace engine {

class AdsSdk : protected LateAnswers {
public:
    enum class Kind { Rewarded, Interstitial };
    enum class Unit { RewardedVideo, Interstitial, Offerwall, Banner };
    enum class BannerSize { Banner, Rectangle, Large, Smart };
    enum class BannerPosition { Top = 1, Bottom = 2 };
    struct Error {
        int code = 0;
        std::string description;
    };
    struct Impression { // of a film or banner that somebody pays for
        std::string network = {}, unit = {}, placement = {}, instance = {};
        std::optional<double> revenue = {}; // in dollars
    };

    virtual ~AdsSdk() = default;
    virtual void start(const std::string& /*appKey*/, const std::vector<Unit>& /*units*/) {}
    virtual void setConsent(bool /*given*/) {} // of the player, to be known by the network
    virtual void setMetaData(const std::string& /*key*/, const std::string& /*value*/) {}
    virtual void setAdaptersDebug(bool /*on*/) {}

    virtual void load(Kind kind);
    virtual bool isReady(Kind /*kind*/) const { return false; }
    virtual void show(Kind kind, const std::string& placement = {});
    virtual void loadBanner(BannerSize /*size*/, BannerPosition /*position*/) {}
    virtual void destroyBanner() {}
    virtual void onPause(bool /*paused*/) {} // the program goes into the background, or comes back

    Event<Kind> opened, closed;
    // The placement of a film that was seen to its end. It may come after `closed`, until the next one begins.
    Event<std::string> rewarded;
    Event<> shown; // an interstitial
    Event<Kind, Error> failed;
    Event<bool> available; // whether there is a rewarded film
    Event<Impression> impression;
};

}
