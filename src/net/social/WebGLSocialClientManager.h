// For a game within a web page, which says who plays. Without such a page it never starts.
#pragma once

#include "engine/base/Steplet.h"
#include "net/social/BaseSocialClientManager.h"

namespace game {

class WebGLSocialClientManager : public BaseSocialClientManager,
                                 public std::enable_shared_from_this<WebGLSocialClientManager> {
public:
    std::string socialNetworkTag() const override { return source_; } // empty until the page has told it
    void init() override;

protected:
    SocialUserPtr createSocialUser(const std::string& uid) override;

private:
    static Steplet waitForPage(std::weak_ptr<WebGLSocialClientManager> client);

    std::string source_;
};

}
