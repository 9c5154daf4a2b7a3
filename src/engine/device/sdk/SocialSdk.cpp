/*
 * Gives each request its answer through later(): an error, a cancellation or an empty result. If
 * the object is gone by then, `done` isn't called.
 */
#include "engine/device/sdk/SocialSdk.h"

namespace engine {

void SocialSdk::start(Action<> done) {
    later([this, done = std::move(done)] {
        // Set just before `done`, so isStarted() is still false when start() returns.
        isStarted_ = true;
        done();
    });
}

void SocialSdk::logIn(const std::vector<std::string>&, Action<Answer> done) {
    later([done = std::move(done)] { done({.error = "Not available on this device"}); });
}

void SocialSdk::logOut(Action<Answer> done) {
    // An Answer without an error counts as success: nobody was logged in.
    later([done = std::move(done)] { done({}); });
}

void SocialSdk::call(Method, const std::string&, const Parameters&, Action<Answer> done) {
    later([done = std::move(done)] { done({.error = "Not available on this device"}); });
}

void SocialSdk::request(const AppRequest&, Action<Answer> done) {
    later([done = std::move(done)] { done({.isCancelled = true}); });
}

void SocialSdk::appLink(Action<AppLink> done) {
    later([done = std::move(done)] { done({}); });
}

void SocialSdk::deferredAppLink(Action<AppLink> done) { appLink(std::move(done)); }

}
