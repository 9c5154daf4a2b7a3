/*
 * Measures frames in which the pictures of a reward fly, with a new flight begun as soon as the
 * last one is over. One pack of seven modifications is built beforehand; the loop makes its views,
 * starts a flight over them and steps the engine by one frame per iteration. The benchmark's own
 * time gives the mean, the counter gives the worst frame.
 */
#include "benchmarks/WithPicture.h"
#include "core/registry/ComponentProvider.h"
#include "data/resources/ResourceModel.h"
#include "data/resources/ResourceUserData.h"
#include "engine/scene/Scenes.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/ResourceViewFactoryMap.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// Six coins and six boosts fly to their counters, again and again.
void framesOfFlights(benchmark::State& state) {
    Engine engine(withPicture());
    Scenes::load("Rewards");
    for (int i = 0; i < 30; ++i) engine.step(1 / 60.0);
    auto gifts = Scenes::find<ResourceViewFactoryMap>();
    auto pack = std::make_shared<ProductModel>();
    UDModifications parts;
    for (auto name :
         {"gold", "horn", "amuletMoves", "amuletBomb", "boostHammer", "boostSwapElements", "boostCross"})
        parts.push_back(UDModification::createUDModification<ResourceModel>(
            name, ResourceUserData::valueFieldName, {.delta = 300}));
    pack->setModifications(parts);
    std::shared_ptr<FlyingRewardAnimation> flight;
    ResourceViewFactoryMap::Views views;
    double slowest = 0;
    for (auto _ : state) {
        auto begin = std::clock(); // of the processor, so that other programs don't count
        // Building the views lies within the measured span, so a frame that starts a flight counts
        // with its full cost.
        if (!flight || !flight->isActive()) {
            // There are none on the first pass. Later the old ones go before new ones are built,
            // as picturesIn gathers from the whole node.
            for (auto& view : views) destroy(view->node());
            views = gifts->buildProductRewardView(pack);
            flight = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(gifts->node()));
            flight->play();
        }
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
    ComponentProvider::clear();
}
BENCHMARK(framesOfFlights)->Iterations(300)->Unit(benchmark::kMillisecond);

}

}
