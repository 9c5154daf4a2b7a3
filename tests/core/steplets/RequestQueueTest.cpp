#include "core/steplets/BaseRequest.h"
#include "core/steplets/BaseRequestQueueScriptlet.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

class SlowService : public Scriptlet, public virtual IService {
public:
    Event<>& IdleEventHandler() override { return idle_; }
    bool IsBusy() const override { return current != nullptr; }
    void ProccessRequest(std::shared_ptr<IRequest> request) override { current = std::move(request); }
    void finish() {
        std::exchange(current, nullptr)->OnProcessed();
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
        request->HasBeenProcessedEventHandler().add([&](IRequest* request) { processed.push_back(request); });
        queue.AddRequest(request);
    }
    EXPECT_EQ(service->current, requests[0]);
    service->IdleEventHandler().raise(); // still busy
    EXPECT_EQ(service->current, requests[0]);
    for (int i = 0; i < 3; i++) service->finish();
    EXPECT_EQ(processed, (std::vector{requests[0].get(), requests[1].get(), requests[2].get()}));
    EXPECT_FALSE(service->IsBusy());
}

TEST_F(RequestQueueTest, aQueueMayEndBeforeItsService) {
    {
        BaseRequestQueue queue(*service);
        for (auto& request : requests) queue.AddRequest(request);
    }
    service->finish();
    EXPECT_FALSE(service->IsBusy());
}

TEST_F(RequestQueueTest, aComponentFindsTheServiceOnItsNode) {
    auto queue = SceneNode::create("queue")->add<BaseRequestQueueScriptlet>();
    queue->iServiceSceneNode = service->node();
    queue->AddRequest(requests[0]);
    EXPECT_EQ(service->current, requests[0]);
    destroyNow(service);
    EXPECT_THROW(queue->AddRequest(requests[1]), AbsentObject);
}

}
