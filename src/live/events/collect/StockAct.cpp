#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

// "stock 90": as if a won level had brought the stall so many blocks of each kind.
class StockAct : public Act {
public:
    StockAct() : Act("stock", "so many blocks of each kind for the souvenirs, as from a won level") {
        takes("amount", amount_);
    }

    std::string obstacle() const override { return event() ? "" : "no souvenirs are made"; }
    void begin() override {
        auto stall = event();
        for (auto& element : stall->collectedData()) stall->temporaryCollectedData[element.view] = amount_;
        stall->collectLevel();
    }
    static void describe(Describe<StockAct>&);

private:
    static Ref<CollectSinglePlayerEvent> event() {
        if (auto manager = D::i<SinglePlayerEventManager>())
            for (auto& one : manager->events())
                if (auto stall = one.as<CollectSinglePlayerEvent>(); stall && stall->isReallyActivated())
                    return stall;
        return {};
    }

    int amount_ = 0;
};

DESCRIBE(StockAct) { d.base<Act>().creates<Act>(); }

}
