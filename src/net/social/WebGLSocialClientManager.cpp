/*
 * Polls step by step for the collector's user id and, once it is there, logs that user in and ends
 * the wait.
 */
#include "net/social/WebGLSocialClientManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "net/social/FakeSocialUser.h"
#include "net/social/WebGLDataCollector.h"

namespace game {

SocialUserPtr WebGLSocialClientManager::createSocialUser(const std::string& uid) {
    return std::make_shared<FakeSocialUser>(uid);
}

void WebGLSocialClientManager::init() {
    StepletRunner::immortalInstance()->runSteplet(waitForPage(weak_from_this()));
}

Steplet WebGLSocialClientManager::waitForPage(std::weak_ptr<WebGLSocialClientManager> client) {
    // Only a weak pointer is held between steps, so waiting doesn't keep a dropped client alive.
    for (; !client.expired(); co_yield nullptr) {
        auto page = D::i<WebGLDataCollector>();
        if (!page || page->uid().empty()) continue;
        auto self = client.lock();
        // Source and user are in place before the success is told.
        self->source_ = page->source();
        self->setUser(self->createSocialUser(page->uid()));
        self->setLogIn(true);
        self->onInitSuccess();
        co_return;
    }
}

}
