/*
 * Puts requests through a queue in front of a service that stays busy until the test calls
 * finish(). The service's idle event drives the queue: each time it is raised with the service
 * free, the next request is handed over. The tests also end the queue or the service early to see
 * what becomes of the other one.
 */
#include "core/spare/BaseRequest.h"
#include "core/spare/BaseRequestQueueScriptlet.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

class SlowService : public Scriptlet, public virtual IService {
public:
    Event<>& idleEventHandler() override { return idle_; }
    bool isBusy() const override { return current != nullptr; }
    void proccessRequest(std::shared_ptr<IRequest> request) override { current = std::move(request); }
    void finish() {
        // `current` is emptied first, so that listeners of the request find the service free. The
        // idle event comes last, since it may bring in the next request at once.
        std::exchange(current, nullptr)->onProcessed();
        idle_.raise();
    }
    std::shared_ptr<IRequest> current;

private:
    Event<> idle_;
};

struct RequestQueueTest : testing::Test {
    TestEngine engine;
    Ref<SlowService> service = SceneNode::create("service")->add<SlowService>();
    std::vector<std::shared_ptr<IRequest>> requests = {
        std::make_shared<BaseRequest>(), std::make_shared<BaseRequest>(), std::make_shared<BaseRequest>()};
};

TEST_F(RequestQueueTest, servesOneRequestAfterTheOther) {
    BaseRequestQueue queue(*service);
    std::vector<IRequest*> processed;
    for (auto& request : requests) {
        request->hasBeenProcessedEventHandler().add([&](IRequest* request) { processed.push_back(request); });
        queue.addRequest(request);
    }
    EXPECT_EQ(service->current, requests[0]);
    service->idleEventHandler().raise(); // still busy
    EXPECT_EQ(service->current, requests[0]);
    // The first two calls bring in the next request through the idle event; the third leaves the
    // service with none.
    for (int i = 0; i < 3; i++) service->finish();
    EXPECT_EQ(processed, (std::vector{requests[0].get(), requests[1].get(), requests[2].get()}));
    EXPECT_FALSE(service->isBusy());
}

TEST_F(RequestQueueTest, aQueueMayEndBeforeItsService) {
    {
        BaseRequestQueue queue(*service);
        for (auto& request : requests) queue.addRequest(request);
    }
    // Two requests were still waiting when the queue ended. The idle event raised here must not
    // reach it, or the service would be busy again.
    service->finish();
    EXPECT_FALSE(service->isBusy());
}

TEST_F(RequestQueueTest, aComponentFindsTheServiceOnItsNode) {
    auto queue = SceneNode::create("queue")->add<BaseRequestQueueScriptlet>();
    queue->iServiceSceneNode = service->node();
    queue->addRequest(requests[0]);
    EXPECT_EQ(service->current, requests[0]);
    // With its service gone the queue throws rather than keep a request that nobody would serve.
    destroyNow(service);
    EXPECT_THROW(queue->addRequest(requests[1]), AbsentObject);
}

}
