/*
 * Runs a login data collector in two rounds, without and then with a registered web page, and
 * checks that the page's two coroutines are finished only in the second.
 */
#include "net/social/WebGLDataCollector.h"

#include "net/social/IWebPage.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class Page : public IWebPage {
public:
    std::string done;
    Steplet subscribeToUserID() override {
        done += "id ";
        co_return;
    }
    Steplet loadWebAttribution() override {
        // The step given up here means the word below is written only if the collector resumes the
        // coroutine.
        co_yield nullptr;
        done += "attribution ";
    }
};

}

TEST(WebGLDataCollector, asksThePageOnlyWhereThereIsOne) {
    TestGame game;
    auto page = std::make_shared<Page>();
    for (const char* done : {"", "id attribution "}) {
        auto collector = SceneNode::create("Collector")->add<WebGLDataCollector>();
        game.frames(3);
        EXPECT_EQ(page->done, done);
        EXPECT_EQ(D::i<WebGLDataCollector>(), collector);
        collector->onWebLoginCompleted("7", "friends");
        EXPECT_EQ(collector->uid() + collector->source(), "7friends");
        destroyNow(collector->node());
        // Registered at the end of the first round, so only the second collector finds a page.
        ComponentProvider::registerComponent<IWebPage>(page);
    }
}

}
